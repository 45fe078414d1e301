#pragma once
// Loads files and tells their callers about it in fixed texts.

#include <map>
#include <set>
#include <string>

#include "engine/base/Handler.h"
#include "engine/net/Downloader.h"

// On the main thread.
class FileLoads {
public:
    using Callback = engine::Handler<void(const std::string&)>;

    FileLoads();

    // The callback gets "DOWNLOAD_PROGRESS50.00" and the like if it wants to, at the end "DOWNLOAD_SCUESS" or
    // "DOWNLOAD_FAIL". False while the same address is being loaded.
    bool start(const std::string& url, const std::string& path, Callback callback, bool wantsProgress);

private:
    struct Load {
        Callback callback;
        bool wantsProgress;
    };

    void end(const std::string& url, const std::string& outcome);

    std::map<std::string, Load> underWay;  // by address
    engine::Downloader downloader;
};
