/*
 * Downloads files from a TestServer and checks the events, the files left in a folder and how many
 * transfers run at once. The server answers on threads of its own, while the events of a
 * downloader arrive in the frames that runFramesUntil runs. watch() gathers them in one string, so
 * their order and number can be compared at once.
 */
#include "engine/net/Downloader.h"

#include <gtest/gtest.h>

#include <atomic>

#include "Frames.h"
#include "TestServer.h"
#include "engine/files/FileUtils.h"

using namespace engine;
using Paths = std::vector<std::string>;

namespace {

class Downloads : public testing::Test {
protected:
    // A run before may have left files, and the tests compare whole folder listings.
    Downloads() { files.removeFolder(folder); }

    // Notes all events of a downloader; progress only as the sum of its bytes.
    void watch(Downloader& downloader) {
        downloader.onProgress = [this](const DownloadTask&, int64_t now, int64_t received, int64_t expected) {
            // Adds this step to the sum and compares it with the total reported, so a lost or
            // doubled step shows.
            EXPECT_EQ(received, progress += now);
            EXPECT_LE(received, expected);
            EXPECT_EQ(events, "");
        };
        downloader.onSuccess = [this](const DownloadTask& task) { events += task.identifier + " came;"; };
        downloader.onError = [this](const DownloadTask& task, int code, int, const std::string& text) {
            events += task.identifier + " failed " + std::to_string(code) + ";";
            EXPECT_NE(text, "");
            // By the time the error is told, the partial file must be gone already.
            EXPECT_FALSE(files.fileExists(task.path + ".tmp"));
        };
    }

    FileUtils& files = *FileUtils::getInstance();
    const std::string folder = files.baseWritablePath() + "downloads/";
    std::string events;
    int64_t progress = 0;
};

}  // namespace

TEST_F(Downloads, AFileAppearsWhole) {
    const std::string content(5000000, 'x');
    TestServer server([&](const std::string&) { return answerOf(content); });
    Downloader downloader;
    // The handlers may be set after the task is made, as events wait for a frame.
    downloader.createFileTask(server.address("/a b"), folder + "deep/a", "id");
    watch(downloader);
    EXPECT_TRUE(runFramesUntil([&] { return !events.empty(); }));
    EXPECT_EQ(events, "id came;");
    EXPECT_EQ(progress, 5000000);
    // Compared inside EXPECT_TRUE, so a failure does not print five million characters.
    EXPECT_TRUE(files.readText(folder + "deep/a") == content);
    EXPECT_EQ(files.listFiles(folder + "deep"), Paths{folder + "deep/a"});
}

TEST_F(Downloads, WhatFailsLeavesTheOldFileAlone) {
    std::atomic<bool> over = false;
    TestServer server;
    files.createFolder(folder + "taken");
    files.writeText("old", folder + "a");
    const struct {
        std::string answer, url, path, outcome;
    } cases[] = {
        {answerOf("not here", "404 Not Found"), server.address("/"), folder + "a", "failed 404;"},
        {"HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nshort", server.address("/"), folder + "a",
         "failed -1;"},
        {"", server.address("/silent"), folder + "a", "failed -1;"},
        {"", "http://127.0.0.1:1/", folder + "a", "failed -1;"},
        {"", "file:///proc/self/status", folder + "a", "failed -1;"},
        {answerOf("words"), server.address("/"), folder + "taken", "failed -1;"},
        {answerOf("words"), server.address("/"), "relative", "failed -1;"},
        {"HTTP/1.1 200 OK\r\n\r\nof unknown size", server.address("/"), folder + "b", "came;"},
        {answerOf(""), server.address("/"), folder + "empty", "came;"},
    };
    for (const auto& expected : cases) {
        // For the silent address the server holds its answer back until the end of the test, so
        // the timeout of one second has to end the download.
        server.answerWith([&](const std::string& request) {
            while (request.starts_with("GET /silent") && !over) std::this_thread::yield();
            return expected.answer;
        });
        events.clear();
        progress = 0;
        Downloader downloader({.timeoutSeconds = expected.url.ends_with("/silent") ? 1 : 60});
        watch(downloader);
        downloader.createFileTask(expected.url, expected.path);
        EXPECT_TRUE(runFramesUntil([&] { return !events.empty(); })) << expected.url;
        // The task has no identifier, so the text begins with the blank before the outcome.
        EXPECT_EQ(events, " " + expected.outcome) << expected.url << expected.answer;
        // The two downloads that come have no known size or no bytes, and so report no progress.
        EXPECT_TRUE(expected.outcome != "came;" || progress == 0) << expected.path;
    }
    // Frees the thread that waits for /silent. The server's destructor joins it and would
    // otherwise wait for ever.
    over = true;
    EXPECT_EQ(files.listFiles(folder),
              Paths({folder + "a", folder + "b", folder + "empty", folder + "taken/"}));
    EXPECT_EQ(files.readText(folder + "a") + files.readText(folder + "b"), "oldof unknown size");
}

TEST_F(Downloads, TheDownloaderMayBeDestroyedInItsOwnHandler) {
    // Half of the promised bytes come and the connection stays open, so no download can end by
    // itself.
    TestServer server([](const std::string&) {
        return "HTTP/1.1 200 OK\r\nContent-Length: 2000000\r\n\r\n" + std::string(1000000, 'x');
    });
    server.keepConnections();
    auto downloader = std::make_unique<Downloader>();
    watch(*downloader);
    int calls = 0;
    downloader->onProgress = [&](const DownloadTask&, int64_t, int64_t, int64_t) {
        EXPECT_NE(files.listFiles(folder), Paths());
        // The handler goes on after this line, so its captures have to stay alive until it
        // returns.
        downloader.reset();
        ++calls;
        EXPECT_EQ(files.listFiles(folder), Paths());
    };
    for (const char* name : {"a", "b", "c"}) downloader->createFileTask(server.address("/"), folder + name);
    EXPECT_TRUE(runFramesUntil([&] { return calls > 0; }));
    // Five more frames, in which a late event of the other downloads would show.
    runFramesUntil([&, frames = 0]() mutable { return ++frames > 5; });
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(events, "");
    EXPECT_EQ(files.listFiles(folder), Paths());
}

TEST_F(Downloads, TheNextBeginsWhenTheOnlyOneUnderWayEnds) {
    // Holds the first answer back until all three tasks exist, so two are surely waiting when it
    // ends.
    std::atomic<bool> allAsked = false;
    TestServer server([&](const std::string&) {
        while (!allAsked) std::this_thread::yield();
        return answerOf("");
    });
    Downloader downloader({.filesAtOnce = 1});
    watch(downloader);
    for (const char* name : {"a", "b", "c"})
        downloader.createFileTask(server.address("/"), folder + name, name);
    allAsked = true;
    EXPECT_TRUE(runFramesUntil([&] { return events == "a came;b came;c came;"; })) << events;
}

TEST_F(Downloads, OnlySoManyRunAtOnceAndTheOthersFollowWithoutFrames) {
    std::atomic<int> come = 0, inside = 0;
    TestServer server([&](const std::string&) {
        EXPECT_LE(++inside, 2);
        // An odd number waits for the next even one, 1 for 2 and 3 for 4, so the test would hang
        // if fewer than two ran at once.
        const int number = ++come;
        while (come < number + number % 2) std::this_thread::yield();  // for the other one of a pair
        std::this_thread::sleep_for(std::chrono::milliseconds(10));    // and for a third that should not come
        --inside;
        return answerOf("");
    });
    Downloader downloader({.filesAtOnce = 2});
    watch(downloader);
    for (int i = 0; i < 6; ++i) {
        downloader.createFileTask(server.address("/"), folder + std::to_string(i), std::to_string(i));
    }
    while (come < 6) std::this_thread::yield();
    // All six were asked for without a frame, so the next ones start off the main thread and just
    // their events wait.
    EXPECT_EQ(events, "");
    EXPECT_TRUE(runFramesUntil([&] { return events.size() == 6 * std::string("0 came;").size(); })) << events;
}
