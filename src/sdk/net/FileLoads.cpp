/*
 * Runs all loads through one engine downloader and remembers each callback by its address until
 * the load ends. `start` enters the address before it creates the task, the downloader's handlers
 * find the callback again by the task's address, and `end` takes the entry out.
 */
#include "sdk/net/FileLoads.h"

#include "engine/services/Log.h"

using engine::DownloadTask;

FileLoads::FileLoads() {
    downloader.onProgress = [this](const DownloadTask& task, int64_t, int64_t received, int64_t expected) {
        const Load load = underWay.at(task.url);
        if (!load.wantsProgress) return;
        const double percent = 100.0 * static_cast<double>(received) / static_cast<double>(expected);
        load.callback(engine::format("DOWNLOAD_PROGRESS%.2f", percent));
    };
    downloader.onSuccess = [this](const DownloadTask& task) { end(task.url, "DOWNLOAD_SCUESS"); };
    downloader.onError = [this](const DownloadTask& task, int, int, const std::string&) {
        end(task.url, "DOWNLOAD_FAIL");
    };
}

bool FileLoads::start(const std::string& url, const std::string& path, Callback callback,
                      bool wantsProgress) {
    // `try_emplace` leaves an existing entry as it is, so a second request changes nothing and its
    // callback is never called.
    if (!underWay.try_emplace(url, Load{std::move(callback), wantsProgress}).second) return false;
    downloader.createFileTask(url, path);
    return true;
}

// Ends a load and calls its callback. The load is removed first, because the callback may load the same
// address again.
void FileLoads::end(const std::string& url, const std::string& outcome) {
    const auto load = underWay.extract(url);
    load.mapped().callback(outcome);
}
