#include "engine/net/HttpClient.h"

#include <gtest/gtest.h>

#include <atomic>
#include <condition_variable>
#include <memory>

#include "Frames.h"
#include "TestServer.h"

using namespace engine;
using Method = HttpRequest::Method;

namespace {

struct Reply {
    int status = 0;
    bool succeeded = false;
    std::string body;
    std::string error;
};

HttpRequest* newRequest(const std::string& url, HttpRequest::Completion completion) {
    HttpRequest* const request = HttpRequest::create();
    request->url = url;
    request->completion = std::move(completion);
    return request;
}

void send(HttpRequest* request) {
    HttpClient::getInstance()->send(request);
    request->release();
}

Reply replyTo(const std::string& url, Method method = Method::Get, const std::string& body = {},
              const std::vector<std::string>& headers = {}) {
    Reply reply;
    HttpRequest* const request = newRequest(url, [&](HttpClient* client, HttpResponse* response) {
        EXPECT_EQ(client, HttpClient::getInstance());
        EXPECT_EQ(response->request()->url, url);
        reply = {response->statusCode(), response->succeeded(), response->data(), response->errorText()};
    });
    request->method = method;
    request->body = body;
    request->headers = headers;
    send(request);
    EXPECT_EQ(reply.status, 0);
    EXPECT_TRUE(runFramesUntil([&] { return reply.status != 0; }));
    return reply;
}

}  // namespace

TEST(HttpClient, SendsWhatTheRequestSays) {
    TestServer server([](const std::string&) { return answerOf(""); });
    const std::string longText(2000000, 'x');
    replyTo(server.address("/a?x=[\"ü\"]#b"), Method::Post);
    replyTo(server.address("/"), Method::Post, std::string("a\0b", 3) + longText,
            {"Content-Type: application/json", "X-A: 1", "X-Bad: 1\r\nX-Smuggled: 1", "X-Empty:", "X-A: 2"});
    replyTo(server.address("/?" + longText.substr(0, 20000)));

    const auto requests = server.requests();
    ASSERT_EQ(requests.size(), 3u);
    EXPECT_TRUE(requests[0].starts_with("POST /a?x=[%22%C3%BC%22]%23b HTTP/1.1\r\n")) << requests[0];
    EXPECT_NE(requests[0].find("\r\nContent-Length: 0\r\n"), std::string::npos);
    EXPECT_NE(requests[0].find("\r\nContent-Type: application/x-www-form-urlencoded\r\n"), std::string::npos);
    EXPECT_EQ(requests[0].find("Accept-Encoding"), std::string::npos);

    const std::string head = requests[1].substr(0, requests[1].find("\r\n\r\n"));
    EXPECT_NE(head.find("\r\nContent-Type: application/json\r\nX-A: 1\r\nX-Empty:\r\nX-A: 2"),
              std::string::npos)
        << head;
    EXPECT_EQ(head.find("Expect"), std::string::npos);
    EXPECT_EQ(head.find("Smuggled"), std::string::npos);
    EXPECT_TRUE(requests[1].substr(head.size() + 4) == std::string("a\0b", 3) + longText);
    EXPECT_TRUE(requests[2].starts_with("GET /?" + longText.substr(0, 20000) + " "));
}

TEST(HttpClient, TellsACompleteAnswerFromNone) {
    const std::string packed("\x1f\x8b\b\0 no real gzip", 17);
    TestServer server;
    const struct {
        std::string answer;
        int status;
        std::string body, error;
    } cases[] = {
        {"HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\n\r\n" + packed, 200, packed, ""},
        {answerOf("", "204 No Content"), 204, "", ""},
        {answerOf("not here", "404 Not Found"), 404, "not here", "HTTP 404"},
        {"HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nshort", -1, "", "*"},
        {"HTTP/1.1 200 OK\r\nContent-Length: 64000001\r\n\r\n", -1, "", "*"},
        {"HTTP/1.1 200 OK\r\n\r\n" + std::string(64000001, ' '), -1, "", "*"},
        {"", -1, "", "*"},
        {"HTTP/1.1 302 Found\r\nLocation: file:///proc/self/status\r\n\r\n", -1, "", "*"},
        {"HTTP/1.1 302 Found\r\nLocation: /again\r\n\r\n", -1, "", "*"},
    };
    for (const auto& expected : cases) {
        server.answerWith([&](const std::string&) { return expected.answer; });
        const Reply reply = replyTo(server.address("/"));
        EXPECT_EQ(reply.status, expected.status) << expected.answer.substr(0, 80);
        EXPECT_EQ(reply.succeeded, expected.error.empty());
        EXPECT_TRUE(reply.body == expected.body);
        if (expected.error == "*") {
            EXPECT_NE(reply.error, "");
        } else {
            EXPECT_EQ(reply.error, expected.error);
        }
    }
    // The last one was asked for at first and after each of five redirects; nothing was asked for twice.
    EXPECT_EQ(server.requests().size(), std::size(cases) + 5);

    for (const char* url : {"http://127.0.0.1:1/", "file:///proc/self/status", "ftp://127.0.0.1/", ""}) {
        const Reply reply = replyTo(url);
        EXPECT_EQ(reply.status, -1) << url;
        EXPECT_NE(reply.error, "") << url;
    }
}

TEST(HttpClient, AnswersSideBySideInLaterFrames) {
    std::atomic<int> inside = 0;
    TestServer server([&](const std::string& request) {
        ++inside;
        if (request.starts_with("GET /slow")) {
            while (inside < 10) std::this_thread::yield();
        }
        return answerOf("");
    });
    std::string order;
    int answers = 0;
    send(newRequest(server.address("/slow"), [&](HttpClient*, HttpResponse*) { order += "slow"; }));
    for (int i = 0; i < 8; ++i) {
        // The completion replaces itself while it runs.
        send(newRequest(server.address("/"), [&, i](HttpClient*, HttpResponse* response) {
            response->request()->completion = nullptr;
            answers += 1 << i;
        }));
    }
    send(newRequest(server.address("/unheard"), nullptr));
    while (inside < 10) std::this_thread::yield();  // all have left although no frame runs
    EXPECT_EQ(answers, 0);
    EXPECT_TRUE(runFramesUntil([&] { return answers == 255 && order == "slow"; }));
}

TEST(HttpClient, RequestsUnderWayAreFinishedBeforeTheProgramEnds) {
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    TestServer server([](const std::string&) {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        fputs("answered", stderr);
        return answerOf("");
    });
    EXPECT_EXIT(
        {
            send(newRequest(server.address("/"), nullptr));
            exit(0);
        },
        testing::ExitedWithCode(0), "^answered$");
}
