#include "engine/net/Transfers.h"

#include "engine/net/WebAddress.h"

namespace engine {

Transfer::Transfer(const std::string& address) : handle_(curl_easy_init()) {
    curl_easy_setopt(handle_, CURLOPT_URL, escapedAddress(address).c_str());
    curl_easy_setopt(handle_, CURLOPT_ERRORBUFFER, reason_);
    curl_easy_setopt(handle_, CURLOPT_WRITEFUNCTION, takeBytes);
    curl_easy_setopt(handle_, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(handle_, CURLOPT_NOSIGNAL, 1L);

    // Some addresses come from servers. They must not make the game read local files or use other protocols.
    curl_easy_setopt(handle_, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle_, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle_, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle_, CURLOPT_MAXREDIRS, 5L);

    // On a reused connection that turns out to be closed, curl would send the request a second time.
    curl_easy_setopt(handle_, CURLOPT_FRESH_CONNECT, 1L);
    curl_easy_setopt(handle_, CURLOPT_FORBID_REUSE, 1L);

    // Lets a transfer end without waiting for the look-up of the server's name, which would hold up all other
    // transfers.
    curl_easy_setopt(handle_, CURLOPT_QUICK_EXIT, 1L);
}

Transfer::~Transfer() {
    curl_easy_cleanup(handle_);
}

int Transfer::statusCode() const {
    long status = 0;
    curl_easy_getinfo(handle_, CURLINFO_RESPONSE_CODE, &status);
    return static_cast<int>(status);
}

size_t Transfer::takeBytes(char* bytes, size_t, size_t size, Transfer* transfer) {
    return transfer->receive({bytes, size}) ? size : CURL_WRITEFUNC_ERROR;
}

Transfers::~Transfers() {
    if (thread_.joinable()) {
        {
            std::lock_guard guard(lock_);
            stopping_ = true;
        }
        curl_multi_wakeup(multi_);
        thread_.join();
    }
    while (!running_.empty()) takeRunning(running_.begin()->first);
    curl_multi_cleanup(multi_);
}

void Transfers::start(std::unique_ptr<Transfer> transfer) {
    {
        std::lock_guard guard(lock_);
        waiting_.push_back(std::move(transfer));
        busy_ = true;
    }
    if (!thread_.joinable()) thread_ = std::thread([this] { run(); });
    curl_multi_wakeup(multi_);
}

void Transfers::finish(std::chrono::seconds longest) {
    std::unique_lock guard(lock_);
    changed_.wait_for(guard, longest, [this] { return !busy_; });
}

void Transfers::run() {
    constexpr int untilWoken = 1000000000;
    while (startWaiting()) {
        int running = 0;
        curl_multi_perform(multi_, &running);
        // When a transfer has ended, a waiting one may start. So the thread sleeps only if none has ended.
        if (!finishEnded()) curl_multi_poll(multi_, nullptr, 0, untilWoken, nullptr);
    }
}

// Starts waiting transfers while fewer than `atOnce_` are running. Returns false when the thread shall end.
bool Transfers::startWaiting() {
    std::lock_guard guard(lock_);
    while (!stopping_ && !waiting_.empty() && running_.size() < atOnce_) {
        CURL* const handle = waiting_.front()->handle_;
        running_[handle] = std::move(waiting_.front());
        waiting_.pop_front();
        if (curl_multi_add_handle(multi_, handle) == CURLM_OK) continue;
        takeRunning(handle)->end(curl_easy_strerror(CURLE_FAILED_INIT), CURLE_FAILED_INIT);
    }
    busy_ = !running_.empty();
    changed_.notify_all();
    return !stopping_;
}

bool Transfers::finishEnded() {
    bool some = false;
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        const CURLcode code = message->data.result;
        const auto transfer = takeRunning(message->easy_handle);  // `message` is not valid after this
        const char* const reason = *transfer->reason_ ? transfer->reason_ : curl_easy_strerror(code);
        transfer->end(code == CURLE_OK ? "" : reason, code);
        some = true;
    }
    return some;
}

std::unique_ptr<Transfer> Transfers::takeRunning(CURL* handle) {
    auto transfer = std::move(running_.extract(handle).mapped());
    curl_multi_remove_handle(multi_, handle);
    return transfer;
}

}  // namespace engine
