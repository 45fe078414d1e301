/*
 * Connects the rest of the app to the remote log. The functions that log events or handle pause
 * and resume first call `confirmLoggingState`, which reads the switches and starts the parts of
 * the log on its first call. If the log is on, they pass the work to the one `ZubEventLogger`. The
 * functions at the end only format JSON and times, and need no start.
 */
#include "sdk/analytics/log/zublog.h"

#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <random>
#include <set>

#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"
#include "kvstore/KeyValueStore.h"
#include "sdk/analytics/log/TimeText.h"
#include "sdk/analytics/log/ZubEventLogger.h"
#include "sdk/analytics/log/ZubLogEvent.h"
#include "sdk/analytics/log/ZubLogRequestHandle.h"
#include "sdk/analytics/log/ZubLogTokenHandle.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/Parts.h"

using namespace zubAnalytics;

namespace zublog {

// False until the first call of `confirmLoggingState`, so code that needs the true state should
// call that function instead of reading this variable.
bool isOpenLogging = false;
bool isfiltered = false;
bool isInitCompleted = false;

namespace {

const std::set<ANA_LOG_EVENT_TYPE> filteredModeTypes = {ANA_kRegistUser, ANA_kZubGeneralEvent_5Mins_Ad_Shows};
// These types do not wait for a full queue or the timer. They matter only without the filter,
// because in filtered mode each event that passes is flushed.
const std::set<ANA_LOG_EVENT_TYPE> forcedFlushTypes = {ANA_kRegistUser, ANA_kUpdateCountry, ANA_kUpdateUser};

// Reads the switches of the log from "app.txt". If `isOpen` is missing there, the type "logging_all" switches
// the log on.
void initReadConfig() {
    const std::string type = appConfig().getLoggingType();
    const bool isKnown =
        type.empty() || type == "logging_all" || type == "firebase_all" || type == "firebase_watch";
    // An empty type is accepted too; the log is then on only if `isOpen` says so.
    QXASSERT(isKnown, "type拼写错误!");
    isOpenLogging = appConfig().isLoggingOpen(type == "logging_all");
    isfiltered = appConfig().isLoggingFilterOrNot(false);
}

void _initializeInSingleThread() {
    initReadConfig();
    if (!isOpenLogging) return;
    KeyValueStore::initialize(engine::FileUtils::getInstance()->writablePath(), engine::LogPriority::Info);
    // Loads the id counter before any event can be made; otherwise new events would start again at
    // id 1.
    ZubLogEvent::initInSingleThread();
    ZubEventLogger::getInstance();
    // May request a token at once. The first token that arrives makes the logger flush what has
    // gathered until then.
    ZubLogTokenHandle::initInSingleThread();
    ZubLogRequestHandle::initInSingleThread();
}

}  // namespace

bool confirmLoggingState() {
    if (!isInitCompleted) {
        // Set before the start, so that a call which comes back here during the start does not
        // begin it a second time.
        isInitCompleted = true;
        _initializeInSingleThread();
    }
    return isOpenLogging;
}

bool isLoggingOpen() {
    return confirmLoggingState();
}

void sendEvent(const std::string& name) {
    if (confirmLoggingState()) ZubEventLogger::getInstance()->trackEvent(name);
}

void sendEvent(const std::string& name, const std::map<std::string, std::string>& properties) {
    if (confirmLoggingState()) ZubEventLogger::getInstance()->trackEvent(name, properties);
}

void sendFirebaseEvent(const std::string& name, ANA_LOG_EVENT_TYPE type,
                       const json11::Json::object& properties) {
    // The filter looks only at the type. Events sent through `sendEvent` have none and are logged
    // in filtered mode as well.
    if (!confirmLoggingState() || (isfiltered && !filteredModeTypes.contains(type))) return;
    ZubEventLogger* const logger = ZubEventLogger::getInstance();
    logger->trackFirebaseEvent(name, properties);
    // The event is already in the queue, so if an upload is running and this flush does nothing,
    // it simply waits for a later one.
    if (isfiltered || forcedFlushTypes.contains(type)) logger->forcedFlush();
}

void onPause() {
    if (confirmLoggingState()) ZubEventLogger::getInstance()->onPause();
}

void onResume() {
    if (confirmLoggingState()) ZubEventLogger::getInstance()->onResume();
}

std::string stringifyRapidJsonDoc(const rapidjson::Document& document) {
    rapidjson::StringBuffer buffer;
    rapidjson::Writer<rapidjson::StringBuffer> writer(buffer);
    document.Accept(writer);
    // Copies the text out, because the buffer ends with this function.
    return {buffer.GetString(), buffer.GetSize()};
}

std::string generateZuluTimeStamp() {
    return utcTimeText("%Y-%m-%dT%H:%M:%SZ");
}

std::string generateEventId() {
    std::random_device source;
    // Both limits are included, so the number has five digits and the id 21 characters. Ids from
    // the same second differ only in this number.
    return utcTimeText("%Y%m%dT%H%M%S") + "-" +
           std::to_string(std::uniform_int_distribution(10000, 99999)(source));
}

}  // namespace zublog
