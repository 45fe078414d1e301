/*
 * Gathers events in a queue and passes the whole queue to the uploader, one upload at a time. A
 * normal flush first merges the stored events into the queue and then sends everything.
 * `isFlushing` is the lock of this cycle: it is set before the background read starts, and is
 * cleared by the handler of the server's reply, or here if there is nothing to send. That handler
 * also calls `deleteEvents` or `saveEventsToFile`, which ends the wait of the events that were
 * sent.
 */
#include "sdk/analytics/log/ZubEventLogger.h"

#include "engine/scene/scheduler.h"
#include "sdk/analytics/log/ZubEventStorage.h"
#include "sdk/analytics/log/ZubLogRequestHandle.h"
#include "sdk/analytics/log/ZubLogTokenHandle.h"
#include "sdk/core/Parts.h"

namespace zublog {

namespace {

constexpr int fullQueue = 20;
constexpr float flushInterval = 60;
constexpr char timerKey[] = "zubGoogleLogSchedulerName";

ZubEventLogger* _instance = nullptr;

// The task looks the logger up when it runs instead of capturing it, so it never uses a logger
// that was destroyed in the meantime.
void flushSoon() {
    engine::scheduler().runOnMainThread([] { ZubEventLogger::getInstance()->forcedFlush(); });
}

}  // namespace

bool ZubEventLogger::isFlushing = false;

ZubEventLogger* ZubEventLogger::getInstance() {
    if (!_instance) _instance = new ZubEventLogger;
    return _instance;
}

void ZubEventLogger::DestoryInstance() {
    delete std::exchange(_instance, nullptr);
}

ZubEventLogger::ZubEventLogger() {
    engine::scheduler().schedule([](float) { flushSoon(); }, this, flushInterval, false, timerKey);
}

ZubEventLogger::~ZubEventLogger() {
    engine::scheduler().unschedule(timerKey, this);
}

void ZubEventLogger::trackEvent(const std::string& name, const ZubLogEvent::Texts& properties) {
    track(ZubLogEvent::makeEvent(name, properties));
}

void ZubEventLogger::trackFirebaseEvent(const std::string& name, const json11::Json::object& properties) {
    track(ZubLogEvent::makeEventFromFirebase(name, properties));
}

void ZubEventLogger::track(ZubLogEvent::Pointer event) {
    queue.addEvent(std::move(event));
    // From the 20th waiting event on, each new event asks for a flush. While an upload runs, these
    // requests end at once in `_prepareToFlush`.
    if (queue.size() >= fullQueue) flushSoon();
    ZubLogTokenHandle::updateToken();
}

bool ZubEventLogger::_checkIsCanSend() const {
    return platform().isNetworkAvailable() && !ZubLogTokenHandle::getToken().empty();
}

void ZubEventLogger::_prepareToFlush() {
    if (isFlushing) return;
    if (!_checkIsCanSend()) return saveEventsToFile();
    // Set before the read, because the callback comes later and a second flush could otherwise
    // start in between.
    isFlushing = true;
    ZubEventStorage::readFromFile([](Events stored) {
        ZubEventLogger& logger = *getInstance();
        logger.queue.addEvent(std::move(stored));
        logger._flush();
    });
}

void ZubEventLogger::_flush() {
    if (queue.size() > 0) {
        ZubLogRequestHandle::sendEvent(queue.getNowEventList());
    } else {
        // Without a request no reply will come to clear the flag, so it is cleared here.
        isFlushing = false;
    }
}

void ZubEventLogger::onPause() {
    // Events of a running upload are stored too. If the upload succeeds, `deleteEvents` takes them
    // out of the storage by their ids.
    if (isFlushing || !_checkIsCanSend()) return saveEventsToFile();
    isFlushing = true;
    ZubEventStorage::onPausePersistAndRead(queue.getNowEventList());
    _flush();
}

void ZubEventLogger::onResume() {
    ZubLogTokenHandle::updateToken();
    _prepareToFlush();
}

void ZubEventLogger::deleteEvents(const std::set<uint32_t>& ids) {
    // An uploaded event can be in the queue and in the storage at once, so it must leave both, or
    // it would be sent again.
    queue.clearEvents(ids);
    ZubEventStorage::remove(ids);
}

void ZubEventLogger::saveEventsToFile() {
    ZubEventStorage::persist(queue.exportAllEvents());
}

}  // namespace zublog
