#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/services/Log.h"
#include "engine/time/Scheduler.h"
#include "jni/Java.h"
#include "jvm/StartJava.h"

// Base of tests that need the app's Java side: one Java VM for the whole program, a new phone for each case.
class JavaTest : public testing::Test {
protected:
    JavaTest() {
        // The VM reports misuse of JNI on standard output; ctest fails a program for it.
        [[maybe_unused]] static JNIEnv* const env = engine::startJava({"-Xcheck:jni"});
        becomeMainThread();
        startPhone("");
    }

    // The main thread is the one that opened a window. None stays open.
    static void becomeMainThread() {
        engine::Director* director = engine::Director::getInstance();
        if (director->isMainThread()) return;
        director->setView(engine::GLView::create("Test", 8, 8));
        director->setView(nullptr);
    }

    template <class Result, class... Arguments>
    static auto phone(const char* method, const Arguments&... arguments) {
        return engine::Java::call<Result>("phone/Phone", method, arguments...);
    }

    // An empty folder keeps the phone's store in memory.
    static void startPhone(const std::string& folder) {
        ASSERT_TRUE(phone<void>("start", folder, false)) << "no Java side";
    }

    static void answer(const std::string& method, const std::string& text) {
        phone<void>("set", method, text);
    }

    // Calls a native as Java would. An empty list stands for no arguments.
    static std::string send(const std::string& method, const std::vector<std::string>& arguments = {},
                            bool fromJavaThread = false) {
        return phone<std::string>("send", method, joined(arguments, '\x1f'), fromJavaThread)
            .value_or("failed");
    }

    // The calls since the last time, as in "platform.setIntForKey,key,5".
    static std::vector<std::string> calls() {
        std::vector<std::string> list;
        std::string text = phone<std::string>("calls").value_or("");
        for (char& letter : text) {
            if (letter == '\x1f') letter = ',';
        }
        for (size_t end; !text.empty(); text.erase(0, end == text.npos ? end : end + 1)) {
            end = text.find('\x1e');
            list.push_back(text.substr(0, end));
        }
        return list;
    }

    // One frame of the desktop program: the phone's answers, then what they queued for the main thread.
    static void frame(double seconds) {
        phone<void>("tick", seconds);
        engine::Director::getInstance()->getScheduler()->update(static_cast<float>(seconds));
    }

    static std::string joined(const std::vector<std::string>& texts, char separator) {
        std::string all;
        for (const std::string& text : texts)
            all += (&text == &texts[0] ? "" : std::string(1, separator)) + text;
        return all;
    }
};

// Collects what is logged while it lives.
class LogLines {
public:
    LogLines() {
        engine::setLogSink([this](int, const std::string& tag, const std::string& text) {
            lines.push_back(tag + ": " + text);
        });
    }
    ~LogLines() { engine::setLogSink({}); }

    std::vector<std::string> lines;
};
