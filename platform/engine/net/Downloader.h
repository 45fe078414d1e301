#pragma once
// Loads files from web servers to the disk.

#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/Handler.h"

namespace engine {

struct DownloaderSettings {
    int filesAtOnce = 6;
    int timeoutSeconds = 60;  // of connecting and of silence, not of the whole transfer
    std::string unfinishedSuffix = ".tmp";
};

struct DownloadTask {
    std::string url;
    std::string path;
    std::string identifier;
};

// Used on the main thread. It may be destroyed or replaced inside its own handlers; that ends its transfers,
// and no handler runs after it.
class Downloader {
public:
    explicit Downloader(DownloaderSettings settings = {});
    Downloader(const Downloader&) = delete;
    Downloader& operator=(const Downloader&) = delete;
    ~Downloader();

    // The file appears at its path only when complete, over an older one; missing folders are made.
    std::shared_ptr<const DownloadTask> createFileTask(const std::string& url, const std::string& path,
                                                       const std::string& identifier = {});

    // The function that stands here when an event is delivered is called. Every task ends in one success or
    // one error; progress comes only while the expected size is known. `code` is the status of an answer that
    // was no success, else -1; `innerCode` is the number that curl or the file system gives the fault.
    Handler<void(const DownloadTask& task, int64_t bytesNow, int64_t bytesReceived, int64_t bytesExpected)>
        onProgress;
    Handler<void(const DownloadTask& task)> onSuccess;
    Handler<void(const DownloadTask& task, int code, int innerCode, const std::string& text)> onError;

private:
    struct State;

    std::shared_ptr<State> state_;  // events on their way see by it whether they still have a receiver
};

}  // namespace engine
