/*
 * Checks the exact text that log calls produce, first on the standard streams and then in a sink
 * that takes their place.
 */
#include "engine/services/Log.h"

#include <gtest/gtest.h>
#include <spdlog/logger.h>

#include <thread>

#include "engine/services/AndroidLogSink.h"

using namespace engine;

TEST(Log, WritesWholeLinesToStandardErrorAndNothingToStandardOutput) {
    const std::string longText(100000, 'x');
    testing::internal::CaptureStdout();
    testing::internal::CaptureStderr();

    engine::log("%s %d", "a", 1);
    // The message is no format string, so its percent sign must come out as it is.
    logAssert("broken 100%", "f", 7);
    androidLog(LogPriority::Warning, "CPPNotiFun", "%s", longText.c_str());
    const auto writeMany = [&] {
        for (int i = 0; i < 50; ++i) androidLog(LogPriority::Info, "t", "%.5000s", longText.c_str());
    };
    std::thread other(writeMany);
    writeMany();
    other.join();

    std::string expected =
        "D/engine: a 1\nE/engine.assert: broken 100% function:f line:7\nW/CPPNotiFun: " + longText + "\n";
    for (int i = 0; i < 100; ++i) expected += "I/t: " + longText.substr(0, 5000) + "\n";
    // The threads' lines are all alike, so their order doesn't matter, but a torn line would show.
    // EXPECT_EQ would print both huge strings on failure.
    EXPECT_TRUE(testing::internal::GetCapturedStderr() == expected);
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "");
}

TEST(Log, ASinkTakesTheLinesOfTheLoggersToo) {
    std::string lines;
    setLogSink([&](int priority, const std::string& tag, const std::string& text) {
        lines += std::to_string(priority) + tag + ":" + text + ";";
    });
    spdlog::logger logger("ads", std::make_shared<AndroidLogSink<std::mutex>>("sdk"));
    logger.set_pattern("[%n] %v");
    // spdlog drops trace messages by default.
    logger.set_level(spdlog::level::trace);

    logger.trace("一 {}", 1);
    logger.critical("c%s");
    // The sink writes to a local string, so it is removed before that goes.
    setLogSink({});

    EXPECT_EQ(lines, "2sdk:[ads] 一 1;7sdk:[ads] c%s;");
}
