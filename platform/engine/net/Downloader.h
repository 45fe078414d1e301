#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/Handler.h"

namespace engine {

struct DownloaderSettings {
    int filesAtOnce = 6;
    // How long connecting may take, and how long the server may be silent after that. A whole transfer may
    // take longer.
    int timeoutSeconds = 60;
    std::string unfinishedSuffix = ".tmp";
};

struct DownloadTask {
    std::string url;
    std::string path;
    std::string identifier;
};

// Loads files from web servers to the disk. For the main thread only. A handler may destroy or replace the
// downloader: its transfers then end, and none of its handlers is called again.
class Downloader {
public:
    explicit Downloader(DownloaderSettings settings = {});
    Downloader(const Downloader&) = delete;
    Downloader& operator=(const Downloader&) = delete;
    ~Downloader();

    // Starts to load a file. The file appears at `path` only when it is complete, and then replaces an older
    // one. Missing folders are made.
    void createFileTask(const std::string& url, const std::string& path, const std::string& identifier = {});

    // Called while a file is loading, but only if the server has told its size. `bytesNow` is the number of
    // bytes that have come since the last call.
    Handler<void(const DownloadTask& task, int64_t bytesNow, int64_t bytesReceived, int64_t bytesExpected)>
        onProgress;
    // Called when a file is complete. Every task ends in one call of either `onSuccess` or `onError`.
    Handler<void(const DownloadTask& task)> onSuccess;
    // Called when a file could not be loaded. `code` is the HTTP status when the server refused the request,
    // else -1. `innerCode` is the error number of curl or of the file system.
    Handler<void(const DownloadTask& task, int code, int innerCode, const std::string& text)> onError;

private:
    struct State;

    // Events on their way to the main thread check by this pointer whether the downloader still exists.
    std::shared_ptr<State> state_;
};

}  // namespace engine
