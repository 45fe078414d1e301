#include "sdk/hot_update/Requests.h"

#include <random>

#include "hot_update/HotUpdateState.pb.h"
#include "sdk/core/KestroGame.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/Parts.h"
#include "sdk/hot_update/Connections.h"

using json11::Json;

namespace QXHotUpdate {

int getRolloutID() {
    const int stored = store().getInt(kRolloutIDKey, -1);
    if (stored >= 0 && stored <= 100) return stored;
    std::mt19937 generator(static_cast<uint32_t>(tool().getCurTimeSec()));
    const int drawn = std::uniform_int_distribution(0, 99)(generator);
    store().setInt(kRolloutIDKey, drawn);
    return drawn;
}

Json::object installedUpdates(const LocalState& installed) {
    Json::array patches, settings;
    for (const LocalPatchInfo& patch : installed.patches()) {
        patches.push_back(
            Json::object{{"id", patch.patchname()}, {"ver", static_cast<int32_t>(patch.version())}});
    }
    for (const KVInfo& set : installed.kvinfos()) settings.push_back(Json::object{{"id", set.id()}});
    return {{"applied_hotfix_patch_info", patches}, {"applied_kv_update_info", settings}};
}

Json::object getHotUpdateDefaultClientInfo(const LocalState& installed) {
    Json::object info = installedUpdates(installed);
    info["package_name"] = platform().getPackageName();
    info["version"] = platform().getAppVersion();
    info["current_level"] = KestroUserData::getInstance()->getCurLevel();
    info["rollout_id"] = getRolloutID();
    info["crash_times"] = kept().getCrashTimes();
    info["client_group"] = std::to_string(KestroGame::getInstance()->getGroup());
    return info;
}

httplib::Result requestWithRetry(httplib::Client& client, const QXUtils::HttpRequestConfig& request) {
    client.set_connection_timeout(request.timeoutSeconds);
    client.set_read_timeout(request.timeoutSeconds);
    httplib::Result result(nullptr, httplib::Error::Unknown);
    int delay = request.retryDelaySeconds;
    for (int attempt = 0; attempt < request.maxAttempts; ++attempt) {
        result = client.Post(request.path, request.headers, request.body, "application/json");
        if (result && result->status == 200) return result;
        if (!waitSeconds(delay)) break;
        delay *= 2;
    }
    return result;
}

}  // namespace QXHotUpdate
