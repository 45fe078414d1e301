/*
 * Starts a fetch through `KestroPlatform` and makes callbacks wait until its end is reported.
 * `fetchFinished` decides whether a newly registered callback runs at once or joins
 * `fetchCallbacks`. The getters ask the platform on each call and keep no copy of a value.
 */
#include "sdk/bridge/ZubGoogleRemoteConfig.h"

#include <utility>

#include "sdk/bridge/KestroPlatform.h"

namespace zubgoogle {

ZubGoogleRemoteConfig* ZubGoogleRemoteConfig::getInstance() {
    static auto* const only = new ZubGoogleRemoteConfig;
    return only;
}

ZubGoogleRemoteConfig::ZubGoogleRemoteConfig() {
    // The handler must be in place before `_init` starts the fetch, or the report of its end could
    // be missed.
    engine::CallNativeHandlers::current().nativeRemoteConfigFetchComplete = [this] {
        callbackWithFetchActiveFinished();
    };
    _init();
}

void ZubGoogleRemoteConfig::_init() {
    fetchFinished = false;
    KestroPlatform::getInstance()->remoteConfigFetchAndActivate();
}

void ZubGoogleRemoteConfig::registeFetchCallBack(Callback callback) {
    if (fetchFinished) return callback();
    fetchCallbacks.push_back(std::move(callback));
}

void ZubGoogleRemoteConfig::forchFetchAndActive(Callback callback) {
    // Joins the list before the fetch starts, so that it is called even if the end is reported at
    // once.
    fetchCallbacks.push_back(std::move(callback));
    _init();
}

std::string ZubGoogleRemoteConfig::getString(const std::string& key) const {
    return KestroPlatform::getInstance()->getGoogleRemoteConfigString(key);
}

bool ZubGoogleRemoteConfig::getBool(const std::string& key) const {
    return KestroPlatform::getInstance()->getGoogleRemoteConfigBool(key);
}

int64_t ZubGoogleRemoteConfig::getLong(const std::string& key) const {
    return KestroPlatform::getInstance()->getGoogleRemoteConfigLong(key);
}

double ZubGoogleRemoteConfig::getDouble(const std::string& key) const {
    return KestroPlatform::getInstance()->getGoogleRemoteConfigDouble(key);
}

std::string ZubGoogleRemoteConfig::getJson(const std::string& key, json11::Json& out) const {
    std::string problem;
    out = json11::Json::parse(getString(key), problem);
    return problem;
}

void ZubGoogleRemoteConfig::callbackWithFetchActiveFinished() {
    fetchFinished = true;
    // `std::exchange` empties the member first. A callback that asks for another fetch thus adds
    // to the new list, not to the one in this loop, and no callback runs twice.
    for (const Callback& callback : std::exchange(fetchCallbacks, {})) callback();
}

}  // namespace zubgoogle
