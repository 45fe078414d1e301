#pragma once

#include <spdlog/sinks/base_sink.h>

#include <string>
#include <string_view>

#include "engine/services/Log.h"

namespace engine {

// Writes the lines of an spdlog logger to the device's log. `Mutex` is std::mutex, or spdlog's null mutex for
// loggers that only one thread uses.
template <class Mutex>
class AndroidLogSink : public spdlog::sinks::base_sink<Mutex> {
public:
    explicit AndroidLogSink(std::string tag) : tag_(std::move(tag)) {}

protected:
    void sink_it_(const spdlog::details::log_msg& message) override {
        spdlog::memory_buf_t buffer;
        this->formatter_->format(message, buffer);
        std::string_view line(buffer.data(), buffer.size());
        if (line.ends_with('\n')) line.remove_suffix(1);
        // spdlog's levels count from trace = 0, the device's from verbose = 2.
        androidLog(message.level + LogPriority::Verbose, tag_.c_str(), "%.*s", static_cast<int>(line.size()),
                   line.data());
    }

    void flush_() override {}

private:
    std::string tag_;
};

}  // namespace engine
