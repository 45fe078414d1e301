#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Handler.h"
#include "json11/json11.hpp"

namespace zubgoogle {

// Reads settings that the app's Java side fetches from the cloud. An unknown setting is read as "", false or
// 0. Main thread only.
class ZubGoogleRemoteConfig {
public:
    using Callback = engine::Handler<void()>;

    static ZubGoogleRemoteConfig* getInstance();  // the first call starts to fetch the settings

    // Calls `callback` when the fetch that is under way has ended, or at once if none is under way.
    void registeFetchCallBack(Callback callback);
    void forchFetchAndActive(Callback callback);  // fetches the settings again, then calls `callback`

    std::string getString(const std::string& key) const;
    bool getBool(const std::string& key) const;
    int64_t getLong(const std::string& key) const;
    // Returns the setting without its fraction, which the Java side drops.
    double getDouble(const std::string& key) const;

    // Reads a setting as JSON into `out`. Returns the error, or an empty text. After an error `out` is null.
    std::string getJson(const std::string& key, json11::Json& out) const;

    void callbackWithFetchActiveFinished();

private:
    ZubGoogleRemoteConfig();
    void _init();

    bool fetchFinished = false;
    std::vector<Callback> fetchCallbacks;
};

}  // namespace zubgoogle
