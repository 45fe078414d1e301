#pragma once
// Exchanges with web servers, side by side on a thread of their own.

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

// One request and its answer. It is made on the main thread; once started, the transfers' thread alone uses
// it.
class Transfer {
public:
    explicit Transfer(const std::string& address);
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;
    virtual ~Transfer();

protected:
    CURL* handle() const { return handle_; }
    int statusCode() const;  // 0 before the server has answered

    // A piece of the answer's body. False ends the transfer.
    virtual bool receive(std::string_view bytes) = 0;

    // Called once, unless the transfer is dropped before. The reason is empty when the answer is complete.
    virtual void end(const std::string& reason, CURLcode code) = 0;

private:
    friend class Transfers;
    static size_t takeBytes(char* bytes, size_t, size_t size, Transfer* transfer);

    CURL* const handle_;
    char reason_[CURL_ERROR_SIZE] = "";
};

class Transfers {
public:
    static constexpr size_t unlimited = static_cast<size_t>(-1);

    explicit Transfers(size_t atOnce = unlimited) : atOnce_(atOnce) {}
    Transfers(const Transfers&) = delete;
    Transfers& operator=(const Transfers&) = delete;
    ~Transfers();  // drops all that have not ended

    // In order, as soon as there is room.
    void start(std::unique_ptr<Transfer> transfer);

    // Waits until all have ended, but not longer than this.
    void finish(std::chrono::seconds longest);

private:
    void run();
    bool startWaiting();
    bool finishEnded();
    std::unique_ptr<Transfer> takeRunning(CURL* handle);

    const size_t atOnce_;
    CURLM* const multi_ = curl_multi_init();

    std::mutex lock_;  // of the next three
    std::deque<std::unique_ptr<Transfer>> waiting_;
    bool busy_ = false;  // some wait or run
    bool stopping_ = false;
    std::condition_variable changed_;  // of `busy_`

    std::map<CURL*, std::unique_ptr<Transfer>> running_;  // of the thread
    std::thread thread_;                                  // from the first start on
};

}  // namespace engine
