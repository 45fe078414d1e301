/*
 * Downloads files and reports progress, success or failure to the downloader's handlers on the
 * main thread. Each task becomes a `FileTransfer`, which writes the received bytes to an
 * unfinished file and puts it in the place of the target only when the transfer has ended well.
 * Its events travel through a `Receiver`, which holds the downloader's state weakly and so notices
 * when the downloader is gone.
 */
#include "engine/net/Downloader.h"

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <optional>

#include "engine/net/Transfers.h"
#include "engine/scene/Director.h"
#include "engine/services/Folders.h"
#include "engine/services/NewFile.h"
#include "engine/time/Scheduler.h"

namespace engine {
namespace {

using Task = std::shared_ptr<const DownloadTask>;

// Passes events on to the downloader, on the main thread. Events are dropped when the downloader no longer
// exists.
class Receiver {
public:
    Receiver(Downloader* downloader, std::weak_ptr<const void> life)
        : downloader_(downloader), life_(std::move(life)) {}

    // The check runs together with the event on the main thread, not when the event is posted. The
    // downloader therefore has to be destroyed on the main thread as well, or it could vanish
    // between the check and the call.
    void post(std::function<void(Downloader&)> event) const {
        Director::getInstance()->getScheduler()->runOnMainThread(
            [receiver = *this, event = std::move(event)] {
                if (!receiver.life_.expired()) event(*receiver.downloader_);
            });
    }

private:
    Downloader* downloader_;
    std::weak_ptr<const void> life_;
};

// How much of a file has been received. At most one event about this waits for the main thread at a time.
struct Progress {
    std::atomic<int64_t> received = 0;
    std::atomic<bool> posted = false;
    int64_t told = 0;  // bytes that `onProgress` has been told of; used only on the main thread
};

class FileTransfer : public Transfer {
public:
    // The base class is initialised before the members, so the URL is read before `task` is moved
    // from.
    FileTransfer(Task task, const DownloaderSettings& settings, Receiver receiver)
        : Transfer(task->url),
          task_(std::move(task)),
          suffix_(settings.unfinishedSuffix),
          receiver_(std::move(receiver)) {
        // The same time limits connecting and silence during the transfer. The whole download has
        // no limit, so large files may take long. libcurl expects a `long` for these options.
        const long seconds = settings.timeoutSeconds;
        curl_easy_setopt(handle(), CURLOPT_CONNECTTIMEOUT, seconds);
        curl_easy_setopt(handle(), CURLOPT_LOW_SPEED_TIME, seconds);
        // Less than 1 byte a second counts as silence.
        curl_easy_setopt(handle(), CURLOPT_LOW_SPEED_LIMIT, 1L);
    }

private:
    // A status of 0 is not a refusal; `end` then judges by the reason and the file.
    bool isRefused() const {
        const int status = statusCode();
        return status != 0 && (status < 200 || status > 299);
    }

    bool receive(std::string_view bytes) override {
        // The status is checked first, so the body of an error page neither creates a file nor
        // counts as progress.
        if (isRefused() || !openFile() || !file_->write(bytes)) return false;
        progress_->received += static_cast<int64_t>(bytes.size());
        reportProgress();
        return true;
    }

    void end(const std::string& reason, CURLcode code) override {
        if (isRefused()) return fail(statusCode(), code, "HTTP " + std::to_string(statusCode()));
        // Opening the file here matters for an empty body, for which no bytes have opened it
        // before.
        if (reason.empty() && openFile() && file_->replaceTarget()) {
            return receiver_.post([task = task_](Downloader& downloader) { downloader.onSuccess(*task); });
        }
        // A problem with the file takes precedence, because libcurl would report only that writing
        // failed. It has to be read before `fail` discards the file.
        const int problem = file_ ? file_->problem() : pathProblem_;
        if (problem != 0) return fail(-1, problem, std::strerror(problem));
        fail(-1, code, reason);
    }

    void fail(int code, int innerCode, const std::string& text) {
        file_.reset();  // removes the unfinished file before the handler is called
        receiver_.post([task = task_, code, innerCode, text](Downloader& downloader) {
            downloader.onError(*task, code, innerCode, text);
        });
    }

    bool openFile() {
        if (file_) return file_->problem() == 0;
        const std::string& path = task_->path;
        if (!path.starts_with('/') || folders::onDisk(path).empty()) {
            pathProblem_ = EINVAL;
            return false;
        }
        // A failure to create the folders is not reported here; the problem of the file decides.
        std::error_code error;
        std::filesystem::create_directories(std::filesystem::path(path).parent_path(), error);
        file_.emplace(path, suffix_, NewFile::WhenBusy::Fail);
        return file_->problem() == 0;
    }

    void reportProgress() {
        curl_off_t expected = -1;
        curl_easy_getinfo(handle(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &expected);
        // Without a known length there is no progress event. This is tested before `posted` is
        // set, because only a posted event clears the flag again.
        if (expected <= 0 || progress_->posted.exchange(true)) return;
        receiver_.post([task = task_, progress = progress_, expected](Downloader& downloader) {
            // The flag is cleared before the count is read. Bytes that arrive after the reading
            // can then post an event of their own; in the other order they might go untold.
            progress->posted = false;
            const int64_t received = progress->received;
            // If 100 bytes were told and 250 have arrived, `now` is 150 and `told` becomes 250.
            const int64_t now = received - std::exchange(progress->told, received);
            if (now > 0) downloader.onProgress(*task, now, received, expected);
        });
    }

    const Task task_;
    const std::string suffix_;
    const Receiver receiver_;
    const std::shared_ptr<Progress> progress_ = std::make_shared<Progress>();
    std::optional<NewFile> file_;  // the unfinished file, from the first bytes on
    int pathProblem_ = 0;
};

}  // namespace

struct Downloader::State {
    explicit State(DownloaderSettings chosen)
        : settings(std::move(chosen)), transfers(static_cast<size_t>(std::max(1, settings.filesAtOnce))) {
        if (settings.unfinishedSuffix.empty())
            settings.unfinishedSuffix = DownloaderSettings().unfinishedSuffix;
    }

    // Must stay declared before `transfers`, whose initialiser reads `filesAtOnce` from it.
    DownloaderSettings settings;
    Transfers transfers;
};

Downloader::Downloader(DownloaderSettings settings) : state_(std::make_shared<State>(std::move(settings))) {}
Downloader::~Downloader() = default;

void Downloader::createFileTask(const std::string& url, const std::string& path,
                                const std::string& identifier) {
    const auto task = std::make_shared<const DownloadTask>(DownloadTask{url, path, identifier});
    // The state owns the transfers, so the receiver gets it only as a weak pointer; a shared one
    // would keep the state alive after the downloader's end.
    state_->transfers.start(std::make_unique<FileTransfer>(task, state_->settings, Receiver(this, state_)));
}

}  // namespace engine
