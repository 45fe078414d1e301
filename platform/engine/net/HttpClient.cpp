/*
 * Runs GET and POST requests on the thread of a `Transfers` object and brings the answers back to
 * the main thread. `send` wraps a request in an `Exchange`, which sets the curl options at once,
 * collects the body piece by piece in `receive` and builds the `HttpResponse` in `end`. The
 * scheduler then runs the completion. An `Exchange` copies what it needs from the request, so the
 * caller may drop it right after `send`.
 */
#include "engine/net/HttpClient.h"

#include <cstdlib>

#include "engine/net/Transfers.h"
#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"

namespace engine {
namespace {

constexpr long connectSeconds = 15, allSeconds = 60;
constexpr curl_off_t largestBody = 64'000'000;

// Returns a header line in the form that curl needs: curl drops a header without a value, unless it is
// written as "Name;".
std::string curlForm(const std::string& line) {
    // "Accept:" and "Accept: " both become "Accept;", while a line without a colon stays as it is.
    const size_t colon = line.find(':');
    const bool isEmpty = colon != line.npos && line.find_first_not_of(" \t", colon + 1) == line.npos;
    return isEmpty ? line.substr(0, colon) + ';' : line;
}

class Exchange : public Transfer {
public:
    Exchange(const HttpRequest& request, HttpClient::Completion completion)
        : Transfer(request.url), completion_(std::move(completion)) {
        curl_easy_setopt(handle(), CURLOPT_CONNECTTIMEOUT, connectSeconds);
        curl_easy_setopt(handle(), CURLOPT_TIMEOUT, allSeconds);
        curl_easy_setopt(handle(), CURLOPT_MAXFILESIZE_LARGE, largestBody);
        if (request.method == HttpRequest::Method::Post) {
            // The size must be set before the body is copied, else curl would measure the body
            // only up to its first zero byte.
            curl_easy_setopt(handle(), CURLOPT_POSTFIELDSIZE_LARGE,
                             static_cast<curl_off_t>(request.body.size()));
            curl_easy_setopt(handle(), CURLOPT_COPYPOSTFIELDS, request.body.data());
        }
        headers_ = curl_slist_append(headers_, "Expect:");  // keeps curl from adding an "Expect" header
        for (const std::string& line : request.headers) {
            // A line break would end this header and start another, so such a line is left out
            // whole.
            if (line.find_first_of("\r\n") != line.npos) continue;
            headers_ = curl_slist_append(headers_, curlForm(line).c_str());
        }
        // curl does not copy the list, so it must live until the transfer is over.
        curl_easy_setopt(handle(), CURLOPT_HTTPHEADER, headers_);
    }
    ~Exchange() override { curl_slist_free_all(headers_); }

private:
    // Also stops a body whose size the server did not announce.
    bool receive(std::string_view bytes) override {
        body_ += bytes;
        return body_.size() <= largestBody;
    }

    void end(const std::string& reason, CURLcode) override {
        if (!completion_) return;
        HttpResponse response{.errorText = reason};
        // A transfer that broke off keeps status -1 and loses the part of the body that came. A
        // complete 404 keeps its body.
        if (reason.empty()) {
            response.statusCode = statusCode();
            response.data = std::move(body_);
            if (!response.succeeded()) response.errorText = "HTTP " + std::to_string(response.statusCode);
        }
        // The function is moved, so that no copy stays on this thread: only the main thread may destroy what
        // the function has captured.
        Director::getInstance()->getScheduler()->runOnMainThread(
            [completion = std::move(completion_), response = std::move(response)] { completion(response); });
    }

    HttpClient::Completion completion_;
    curl_slist* headers_ = nullptr;
    std::string body_;
};

}  // namespace

struct HttpClient::State {
    Transfers transfers;
};

HttpClient* HttpClient::getInstance() {
    // Never deleted, so the exit handler can still use it while the program ends.
    static HttpClient* const only = new HttpClient;
    return only;
}

HttpClient::HttpClient() : state_(std::make_unique<State>()) {
    std::atexit([] { getInstance()->finish(std::chrono::seconds(3)); });
}

void HttpClient::finish(std::chrono::seconds longest) {
    state_->transfers.finish(longest);
}

void HttpClient::send(const HttpRequest& request, Completion completion) {
    state_->transfers.start(std::make_unique<Exchange>(request, std::move(completion)));
}

}  // namespace engine
