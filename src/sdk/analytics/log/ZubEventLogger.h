#pragma once
// Collects the events of the remote log and decides when they are uploaded: when 20 wait, once a minute, when
// the app pauses or comes back, and at once for the most important ones.

#include <cstdint>
#include <set>

#include "sdk/analytics/log/ZubEventQueue.h"

namespace zublog {

// On the main thread. Without network or token the events go to the storage.
class ZubEventLogger {
public:
    static ZubEventLogger* getInstance();
    static void DestoryInstance();  // with the events that wait

    void trackEvent(const std::string& name, const ZubLogEvent::Texts& properties = {});
    void trackFirebaseEvent(const std::string& name, const json11::Json::object& properties);

    void forcedFlush() { _prepareToFlush(); }
    void onPause();
    void onResume();

    // How an upload ended: these events are done with, or all that wait are kept for later.
    void deleteEvents(const std::set<uint32_t>& ids);
    void saveEventsToFile();

    // From the decision to send until the answer has been dealt with. Nothing else is sent meanwhile.
    static bool isFlushing;

private:
    ZubEventLogger();
    ~ZubEventLogger();

    void track(ZubLogEvent::Pointer event);
    bool _checkIsCanSend() const;
    void _prepareToFlush();
    void _flush();

    ZubEventQueue queue;
};

}  // namespace zublog
