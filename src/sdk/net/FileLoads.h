#pragma once

#include <map>
#include <set>
#include <string>

#include "engine/base/Handler.h"
#include "engine/net/Downloader.h"

// Loads files from the web. Fixed texts tell the callers about the progress and the end. Main thread only.
class FileLoads {
public:
    using Callback = engine::Handler<void(const std::string&)>;

    FileLoads();

    // Loads `url` into the file `path`. The callback gets "DOWNLOAD_SCUESS" or "DOWNLOAD_FAIL" at the end.
    // With `wantsProgress` it also gets texts such as "DOWNLOAD_PROGRESS50.00" on the way. Returns false if
    // the same address is being loaded already.
    bool start(const std::string& url, const std::string& path, Callback callback, bool wantsProgress);

private:
    struct Load {
        Callback callback;
        bool wantsProgress;
    };

    void end(const std::string& url, const std::string& outcome);

    std::map<std::string, Load> underWay;  // files that are being loaded, by address
    engine::Downloader downloader;
};
