#pragma once

#include <curl/curl.h>

#include <chrono>
#include <condition_variable>
#include <cstddef>
#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>

namespace engine {

// One request and its answer. It is made on the main thread; once it is started, only the thread of
// `Transfers` uses it.
class Transfer {
public:
    explicit Transfer(const std::string& address);
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;
    virtual ~Transfer();

protected:
    CURL* handle() const { return handle_; }
    int statusCode() const;  // the HTTP status; 0 before the server has answered

    // Takes a piece of the answer's body. Returns false to end the transfer.
    virtual bool receive(std::string_view bytes) = 0;

    // Called once when the transfer has ended, but not if `Transfers` is destroyed before. `reason` is empty
    // when the answer is complete, else it tells what went wrong.
    virtual void end(const std::string& reason, CURLcode code) = 0;

private:
    friend class Transfers;
    static size_t takeBytes(char* bytes, size_t, size_t size, Transfer* transfer);

    CURL* const handle_;
    char reason_[CURL_ERROR_SIZE] = "";
};

// Sends requests to web servers and receives the answers. All transfers run side by side on one thread of
// their own.
class Transfers {
public:
    static constexpr size_t unlimited = static_cast<size_t>(-1);

    explicit Transfers(size_t atOnce = unlimited) : atOnce_(atOnce) {}
    Transfers(const Transfers&) = delete;
    Transfers& operator=(const Transfers&) = delete;
    ~Transfers();  // drops all transfers that have not ended, without calling `end`

    // Starts the transfer, or lets it wait while too many others are running. Transfers start in the order in
    // which they were given.
    void start(std::unique_ptr<Transfer> transfer);

    // Waits until all transfers have ended, but no longer than `longest`.
    void finish(std::chrono::seconds longest);

private:
    void run();
    bool startWaiting();
    bool finishEnded();
    std::unique_ptr<Transfer> takeRunning(CURL* handle);

    const size_t atOnce_;
    CURLM* const multi_ = curl_multi_init();

    std::mutex lock_;  // guards `waiting_`, `busy_` and `stopping_`
    std::deque<std::unique_ptr<Transfer>> waiting_;
    bool busy_ = false;  // whether any transfer waits or runs
    bool stopping_ = false;
    std::condition_variable changed_;  // signals that `busy_` may have changed

    // Used on `thread_`, and by the destructor once that has ended.
    std::map<CURL*, std::unique_ptr<Transfer>> running_;
    std::thread thread_;  // runs from the first call of `start` on
};

}  // namespace engine
