#pragma once

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <cstdlib>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// A web server on 127.0.0.1 that answers with whatever bytes a test gives it.
class TestServer {
public:
    // Gets the whole request as it was sent, on a thread of its own for each connection, and gives the whole
    // answer. The connection ends behind it.
    using Answer = std::function<std::string(const std::string& request)>;

    explicit TestServer(Answer answer = {})
        : answer_(std::move(answer)), listener_(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (bind(listener_, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(listener_, 64) != 0 ||
            getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size) != 0) {
            std::abort();
        }
        port_ = ntohs(address.sin_port);
        acceptor_ = std::thread([this] { acceptAll(); });
    }
    TestServer(const TestServer&) = delete;
    ~TestServer() {
        shutdown(listener_, SHUT_RDWR);
        acceptor_.join();
        close(listener_);
        for (std::thread& thread : connections_) thread.join();
    }

    std::string address(const std::string& path) const {
        return "http://127.0.0.1:" + std::to_string(port_) + path;
    }

    // From the next request on.
    void answerWith(Answer answer) {
        std::lock_guard guard(lock_);
        answer_ = std::move(answer);
    }

    // From now on clients have to hang up first.
    void keepConnections() { keepsConnections_ = true; }

    std::vector<std::string> requests() {
        std::lock_guard guard(lock_);
        return requests_;
    }

private:
    void acceptAll() {
        for (int connection; (connection = accept(listener_, nullptr, nullptr)) >= 0;) {
            connections_.emplace_back([this, connection] { serve(connection); });
        }
    }

    void serve(int connection) {
        const std::string request = readRequest(connection);
        std::unique_lock guard(lock_);
        requests_.push_back(request);
        const Answer makeAnswer = answer_;
        guard.unlock();
        const std::string answer = makeAnswer(request);
        for (size_t sent = 0; sent < answer.size();) {
            const ssize_t count = send(connection, answer.data() + sent, answer.size() - sent, MSG_NOSIGNAL);
            if (count <= 0) break;
            sent += static_cast<size_t>(count);
        }
        for (char byte; keepsConnections_ && recv(connection, &byte, 1, 0) > 0;) continue;
        close(connection);
    }

    static std::string readRequest(int connection) {
        std::string request;
        char buffer[4096];
        size_t expected = std::string::npos;
        while (request.size() < expected) {
            const ssize_t count = recv(connection, buffer, sizeof buffer, 0);
            if (count <= 0) break;
            request.append(buffer, static_cast<size_t>(count));
            const size_t end = request.find("\r\n\r\n");
            if (end == std::string::npos) continue;
            const size_t length = request.find("Content-Length: ");
            expected = end + 4 + (length < end ? std::stoul(request.substr(length + 16)) : 0);
        }
        return request;
    }

    Answer answer_;
    std::atomic<bool> keepsConnections_ = false;
    const int listener_;
    int port_ = 0;
    std::mutex lock_;  // of the answer and the requests
    std::vector<std::string> requests_;
    std::vector<std::thread> connections_;  // of the acceptor, until it has ended
    std::thread acceptor_;
};

// An answer with the right length.
inline std::string answerOf(const std::string& body, const std::string& status = "200 OK") {
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}
