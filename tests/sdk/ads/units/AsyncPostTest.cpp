#include "sdk/ads/units/AsyncPost.h"

#include <gtest/gtest.h>

#include "platform/engine/net/TestServer.h"
#include "sdk/ads/units/ThreadPool.h"
#include "sdk/core/TextCodecs.h"

using KestroSDK::ThreadPool;

namespace {

// The status and the text, or "nothing".
std::string post(const std::string& host) {
    std::promise<std::string> reply;
    ad::asyncPost(host, "/path", "{}", [&reply](const httplib::Result& result) {
        reply.set_value(result ? std::to_string(result->status) + " " + result->body : "nothing");
    });
    return reply.get_future().get();
}

}  // namespace

TEST(AsyncPost, GivesEveryAnswerAsItIs) {
    TestServer server([](const std::string&) { return answerOf("no", "500 Broken"); });
    const std::string address = server.address("");
    EXPECT_EQ(post(address), "500 no");
    EXPECT_EQ(post(address.substr(7)), "500 no");
    const std::string request = server.requests().front();
    EXPECT_TRUE(request.starts_with("POST /path HTTP/1.1\r\n"));
    EXPECT_NE(request.find("Accept-Encoding: deflate, gzip\r\n"), request.npos);
    EXPECT_NE(request.find("Content-Type: application/json\r\n"), request.npos);

    server.answerWith([](const std::string&) {
        const std::string packed = gzipText("a long text");
        return "HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: " +
               std::to_string(packed.size()) + "\r\n\r\n" + packed;
    });
    EXPECT_EQ(post(address), "200 a long text");
    EXPECT_EQ(post("https" + address.substr(4)), "nothing");
    EXPECT_EQ(post(""), "nothing");
}

TEST(ThreadPool, RunsTheMostUrgentTaskFirst) {
    std::string order;
    std::promise<void> start;
    {
        ThreadPool pool(1);
        pool.submit(9, [waiting = start.get_future().share()] { waiting.wait(); });
        for (const int priority : {1, 3, 2}) {
            pool.submit(priority, [&order, priority] { order += std::to_string(priority); });
        }
        std::future<int> failed = pool.submit(0, []() -> int { throw std::runtime_error("no"); });
        start.set_value();
        EXPECT_THROW(failed.get(), std::runtime_error);
        pool.submit(0, [&order] { order += " last"; });
    }
    EXPECT_EQ(order, "321 last");
}
