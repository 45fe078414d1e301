#pragma once
// Writes to the engine's log and to the device's log. Both go to standard error unless a sink is set;
// standard output is left to the game. AndroidLogSink.h lets spdlog's loggers write to the device's log.

#include <functional>
#include <string>

namespace engine {

struct LogPriority {
    static constexpr int Verbose = 2, Debug = 3, Info = 4, Warning = 5, Error = 6, Fatal = 7;
};

// Logs a line of any length, with priority Debug and tag "engine".
void log(const char* format, ...) __attribute__((format(printf, 1, 2)));

// Logs a failed assertion. The program goes on.
void logAssert(const std::string& text, const std::string& function, int line);

void androidLog(int priority, const char* tag, const char* format, ...) __attribute__((format(printf, 3, 4)));

// A function that receives all log lines in place of standard error. It is called on the thread that writes
// the line.
using LogSink = std::function<void(int priority, const std::string& tag, const std::string& text)>;
// Sends all log lines to this sink. An empty sink sends them to standard error again.
void setLogSink(LogSink sink);

// Formats a text of any length, as printf does, and returns it.
std::string format(const char* format, ...) __attribute__((format(printf, 1, 2)));

}  // namespace engine
