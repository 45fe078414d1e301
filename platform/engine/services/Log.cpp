/*
 * Turns printf-style arguments into text and passes log messages, each with a priority and a tag,
 * to one delivery step. That step calls the sink if one is set, and otherwise writes to standard
 * error. A single lock guards the sink pointer for all threads.
 */
#include "engine/services/Log.h"

#include <unistd.h>

#include <cerrno>
#include <cstdarg>
#include <cstdio>
#include <memory>
#include <mutex>

namespace engine {
namespace {

struct Output {
    std::mutex lock;
    std::shared_ptr<const LogSink> sink;
};

// Returns the object that knows where log lines go. It is never destroyed, because static objects log in
// their destructors.
Output& output() {
    static Output& only = *new Output;
    return only;
}

__attribute__((format(printf, 1, 0))) std::string formatList(const char* format, va_list arguments) {
    // Measuring the text uses up `arguments`, so the second pass needs its own copy.
    va_list again;
    va_copy(again, arguments);
    const int size = vsnprintf(nullptr, 0, format, arguments);
    // A format error gives a negative size and so an empty text.
    std::string text(size > 0 ? size : 0, '\0');
    vsnprintf(text.data(), text.size() + 1, format, again);
    va_end(again);
    return text;
}

void writeToStandardError(int priority, const std::string& tag, const std::string& text) {
    // Priority 5 picks index 3, as in "W/net: lost".
    std::string line = (priority >= LogPriority::Verbose && priority <= LogPriority::Fatal)
                           ? std::string(1, "VDIWEF"[priority - LogPriority::Verbose])
                           : "?";
    line += '/' + tag + ": " + text;
    if (line.back() != '\n') line += '\n';
    const char* rest = line.data();
    for (size_t left = line.size(); left > 0;) {
        // One call may take only part of the line, so the loop goes on with the rest. An
        // interrupted call is repeated; another error drops what is left.
        const ssize_t written = write(STDERR_FILENO, rest, left);
        if (written < 0 && errno != EINTR) return;
        if (written > 0) rest += written, left -= written;
    }
}

void deliver(int priority, const std::string& tag, const std::string& text) {
    std::unique_lock guard(output().lock);
    // This copy keeps the sink alive if another thread replaces it during the call.
    const auto sink = output().sink;
    // The lock is still held here, so that lines from several threads do not mix.
    if (!sink) return writeToStandardError(priority, tag, text);
    // The sink runs without the lock, so it may itself log or set another sink.
    guard.unlock();
    (*sink)(priority, tag, text);
}

}  // namespace

void log(const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    deliver(LogPriority::Debug, "engine", formatList(format, arguments));
    va_end(arguments);
}

void logAssert(const std::string& text, const std::string& function, int line) {
    deliver(LogPriority::Error, "engine.assert",
            text + " function:" + function + " line:" + std::to_string(line));
}

void androidLog(int priority, const char* tag, const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    deliver(priority, tag, formatList(format, arguments));
    va_end(arguments);
}

void setLogSink(LogSink sink) {
    std::lock_guard guard(output().lock);
    output().sink = sink ? std::make_shared<const LogSink>(std::move(sink)) : nullptr;
}

std::string format(const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    std::string text = formatList(format, arguments);
    va_end(arguments);
    return text;
}

}  // namespace engine
