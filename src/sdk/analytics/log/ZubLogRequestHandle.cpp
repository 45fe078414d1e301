/*
 * Sends a batch of events to the logging service as one JSON request and decides from the status
 * of the reply what becomes of them. `sendEvent` counts the upload, reports its start, notes the
 * ids of the events and posts them with the present token. `takeReply` then has the logger delete
 * or store the events, reports the outcome and clears `ZubEventLogger::isFlushing`, which allows
 * the next upload.
 */
#include "sdk/analytics/log/ZubLogRequestHandle.h"

#include <set>

#include "engine/net/HttpClient.h"
#include "sdk/analytics/log/LogSettings.h"
#include "sdk/analytics/log/ZubEventLogger.h"
#include "sdk/analytics/log/ZubLogTokenHandle.h"
#include "sdk/analytics/log/zublog.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/Parts.h"
#include "sdk/core/Servers.h"

namespace zublog {

namespace {

constexpr char uploadCountKey[] = "zub_google_send_count";
constexpr int succeeded = 200;
constexpr int refusedForGood = 400;
constexpr int badToken = 401;

using Ids = std::set<uint32_t>;

// The count is kept in the store and so goes on across runs. It rises only when an upload starts,
// so the reports of its start and its end carry the same number.
int uploadNumber() {
    return logStore().getInt32(uploadCountKey);
}

std::string projectId() {
    return appConfig().getLoggingProjectId();
}

void report(const std::string& outcome, const ZubLogRequestHandle::Figures& figures) {
    ZubLogRequestHandle::onUpload("ZGL_SendToServer_" + outcome, figures);
}

// Writes the events as one request. The service expects the time and the id of an event twice: in its payload
// and beside it.
std::string batchText(const Events& events) {
    using rapidjson::Value;
    rapidjson::Document batch(rapidjson::kObjectType);
    auto& memory = batch.GetAllocator();
    const std::string project = projectId();

    // Built from the inside out, because `AddMember` moves a value and leaves null behind. Labels
    // must be complete before they go into the resource, and the resource before it goes into the
    // batch.
    Value labels(rapidjson::kObjectType), resource(rapidjson::kObjectType);
    labels.AddMember("project_id", Value(project.c_str(), memory), memory);
    resource.AddMember("type", "generic_node", memory).AddMember("labels", labels, memory);
    batch.AddMember("resource", resource, memory);

    Value entries(rapidjson::kArrayType);
    for (const auto& event : events) {
        const Value& payload = event->payload();
        Value entry(rapidjson::kObjectType);
        // The payload is copied, since the event is shared and constant and its values live in its
        // own document's memory.
        entry.AddMember("jsonPayload", Value(payload, memory), memory);
        for (const char* key : {"timestamp", "insertId"}) {
            // An event without one of these keys is still sent, just without that field beside the
            // payload.
            if (!payload.IsObject() || !payload.HasMember(key)) continue;
            entry.AddMember(rapidjson::StringRef(key), Value(payload[key], memory), memory);
        }
        entries.PushBack(entry, memory);
    }
    batch.AddMember("entries", entries, memory);
    batch.AddMember("logName", Value(("projects/" + project + "/logs/events").c_str(), memory), memory);
    return stringifyRapidJsonDoc(batch);
}

// Only 200 and 400 remove the events. After 400 the same batch would be refused again, so it is
// dropped, though it is reported as "Failed". After all other codes the whole queue moves to the
// storage, including events that came during the upload; 401 also asks for a new token.
void takeReply(int status, const Ids& ids) {
    const ZubLogRequestHandle::Figures figures = {{"code", std::to_string(status)},
                                                  {"idx", std::to_string(uploadNumber())},
                                                  {"size", std::to_string(ids.size())}};
    if (status == badToken) ZubLogTokenHandle::replaceToken();
    if (status == succeeded || status == refusedForGood) {
        ZubEventLogger::getInstance()->deleteEvents(ids);
    } else {
        ZubEventLogger::getInstance()->saveEventsToFile();
    }
    report(status == succeeded ? "Succeed" : "Failed", figures);
    // Cleared last, so that an event which `onUpload` logs during the report cannot start another
    // upload from inside this handler.
    ZubEventLogger::isFlushing = false;
}

}  // namespace

void ZubLogRequestHandle::initInSingleThread() {
    QXASSERT(!projectId().empty(), "projectId不可以为空! 请检查app.txt");
    // A "#" in the id shows that a comment on the same line of "app.txt" was read as part of the
    // value.
    QXASSERT(projectId().find('#') == std::string::npos, "projectId有误,注释和代码不可以写在同一行");
}

// Uploads events. Without a project id nothing is sent and `ZubEventLogger::isFlushing` stays set. So the
// logger does not try again, and keeps its events for a run that has a project id.
void ZubLogRequestHandle::sendEvent(const Events& events) {
    if (projectId().empty()) return;
    logStore().setInt32(uploadCountKey, uploadNumber() + 1);
    // `events` refers to the logger's own queue, so an event that `onUpload` logs during this call
    // goes out in the same request. The added 1 counts it: 20 waiting events are reported as 21.
    report("Start", {{"idx", std::to_string(uploadNumber())}, {"size", std::to_string(events.size() + 1)}});

    // Taken after the report and kept for the reply, because the queue may grow in the meantime
    // and only events that were sent may be deleted.
    Ids ids;
    for (const auto& event : events) ids.insert(event->id());
    engine::HttpClient::getInstance()->send(
        {.method = engine::HttpRequest::Method::Post,
         .url = addressOn(logSetting("host", "logging.googleapis.com"), "/v2/entries:write"),
         .headers = {"Authorization: Bearer " + ZubLogTokenHandle::getToken(),
                     "Content-Type: application/json"},
         .body = batchText(events)},
        [ids](const engine::HttpResponse& response) { takeReply(response.statusCode, ids); });
}

}  // namespace zublog
