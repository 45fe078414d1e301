#pragma once
// The engine's log and the device's log. On Linux both go to standard error; standard output is the game's.
// The sink that joins spdlog's loggers to it is in engine/services/AndroidLogSink.h.

#include <functional>
#include <string>

namespace engine {

struct LogPriority {
    static constexpr int Verbose = 2, Debug = 3, Info = 4, Warning = 5, Error = 6, Fatal = 7;
};

// A line of any length with priority Debug and tag "engine".
void log(const char* format, ...) __attribute__((format(printf, 1, 2)));

// Notes a broken expectation; the program goes on.
void logAssert(const std::string& text, const std::string& function, int line);

void androidLog(int priority, const char* tag, const char* format, ...) __attribute__((format(printf, 3, 4)));

// Takes all lines in place of standard error, from any thread; an empty one gives standard error back.
using LogSink = std::function<void(int priority, const std::string& tag, const std::string& text)>;
void setLogSink(LogSink sink);

// A text of any length, made as printf does.
std::string format(const char* format, ...) __attribute__((format(printf, 1, 2)));

}  // namespace engine
