/*
 * Sends requests to a TestServer and checks both sides: the bytes the server received and the
 * reply the completion was given. Answers arrive on the main thread while runFramesUntil runs
 * frames, so replyTo turns a request into a plain call by running frames until its reply is there.
 * Requests themselves leave without a frame, which the test of ten at once relies on.
 */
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

void send(const std::string& url, HttpClient::Completion completion = {}) {
    HttpClient::getInstance()->send({.url = url}, std::move(completion));
}

HttpResponse replyTo(const std::string& url, Method method = Method::Get, const std::string& body = {},
                     const std::vector<std::string>& headers = {}) {
    HttpResponse reply{.statusCode = 0};
    HttpClient::getInstance()->send({method, url, headers, body},
                                    [&](const HttpResponse& response) { reply = response; });
    // 0 stands for no reply yet. It must still be there after send, as completions come in a later
    // frame and not inside the call.
    EXPECT_EQ(reply.statusCode, 0);
    EXPECT_TRUE(runFramesUntil([&] { return reply.statusCode != 0; }));
    return reply;
}

}  // namespace

TEST(HttpClient, SendsWhatTheRequestSays) {
    TestServer server([](const std::string&) { return answerOf(""); });
    const std::string longText(2000000, 'x');
    replyTo(server.address("/a?x=[\"ü\"]#b"), Method::Post);
    // The explicit length keeps the zero byte in the body, where a plain literal would end. The
    // header with a line break in it has to be dropped whole.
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
    // With Expect a client waits for an interim reply before it sends a large body, and TestServer
    // gives none.
    EXPECT_EQ(head.find("Expect"), std::string::npos);
    EXPECT_EQ(head.find("Smuggled"), std::string::npos);
    EXPECT_TRUE(requests[1].substr(head.size() + 4) == std::string("a\0b", 3) + longText);
    EXPECT_TRUE(requests[2].starts_with("GET /?" + longText.substr(0, 20000) + " "));
}

TEST(HttpClient, TellsACompleteAnswerFromNone) {
    // The first bytes mark gzip but the rest is none, so the body can only come through as it was
    // sent.
    const std::string packed("\x1f\x8b\b\0 no real gzip", 17);
    TestServer server;
    // An error of "*" stands for any text that is not empty. A body of 64000001 bytes has to fail
    // both when its length is announced and when it just keeps coming.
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
        const HttpResponse reply = replyTo(server.address("/"));
        // Cut short, as one of the answers is 64 MB long.
        EXPECT_EQ(reply.statusCode, expected.status) << expected.answer.substr(0, 80);
        EXPECT_EQ(reply.succeeded(), expected.error.empty());
        EXPECT_TRUE(reply.data == expected.body);
        if (expected.error == "*") {
            EXPECT_NE(reply.errorText, "");
        } else {
            EXPECT_EQ(reply.errorText, expected.error);
        }
    }
    // The last one was asked for at first and after each of five redirects; nothing was asked for twice.
    EXPECT_EQ(server.requests().size(), std::size(cases) + 5);

    for (const char* url : {"http://127.0.0.1:1/", "file:///proc/self/status", "ftp://127.0.0.1/", ""}) {
        const HttpResponse reply = replyTo(url);
        EXPECT_EQ(reply.statusCode, -1) << url;
        EXPECT_NE(reply.errorText, "") << url;
    }
}

TEST(HttpClient, AnswersSideBySideInLaterFrames) {
    std::atomic<int> inside = 0;
    TestServer server([&](const std::string& request) {
        ++inside;
        // The slow one waits until ten requests are inside, so the test hangs unless the client
        // sends ten side by side.
        if (request.starts_with("GET /slow")) {
            while (inside < 10) std::this_thread::yield();
        }
        return answerOf("");
    });
    std::string order;
    int answers = 0;
    send(server.address("/slow"), [&](const HttpResponse&) { order += "slow"; });
    // Each answer adds a bit of its own, and 1 + 2 + 4 up to 128 makes 255 when all eight have
    // come.
    for (int i = 0; i < 8; ++i) send(server.address("/"), [&, i](const HttpResponse&) { answers += 1 << i; });
    send(server.address("/unheard"));
    while (inside < 10) std::this_thread::yield();  // all have left although no frame runs
    EXPECT_EQ(answers, 0);
    EXPECT_TRUE(runFramesUntil([&] { return answers == 255 && order == "slow"; }));
}

TEST(HttpClient, RequestsUnderWayAreFinishedBeforeTheProgramEnds) {
    // Starts the child as a fresh program instead of a mere fork, since earlier tests may have
    // left threads running.
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    TestServer server([](const std::string&) {
        // Late enough that exit(0) is already under way, so the text on stderr shows that the
        // program waited.
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        fputs("answered", stderr);
        return answerOf("");
    });
    EXPECT_EXIT(
        {
            send(server.address("/"));
            exit(0);
        },
        testing::ExitedWithCode(0), "^answered$");
}
