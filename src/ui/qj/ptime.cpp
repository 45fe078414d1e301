#include "ui/qj/ptime.h"

#include <ctime>

#include "engine/base/Clock.h"
#include "engine/services/Log.h"

namespace qj::ptime {

namespace {

std::tm localTime() {
    const auto now = static_cast<time_t>(secondsTo19000101());
    std::tm time{};
    localtime_r(&now, &time);
    return time;
}

}  // namespace

std::string convertTimeIntervalToString(int seconds, int format) {
    const int minutes = seconds / 60;
    if (format == 2) return engine::format("%02d:%02d", minutes, seconds % 60);
    if (format == 3) return engine::format("%02d:%02d:%02d", minutes / 60, minutes % 60, seconds % 60);
    return engine::format("00:%02d:%02d", minutes, seconds % 60);
}

std::vector<int> getCurrentDateTime() {
    const std::tm now = localTime();
    return {now.tm_year + 1900, now.tm_mon + 1, now.tm_mday, now.tm_hour, now.tm_min, now.tm_sec};
}

int64_t secondsTo19000101() {
    return engine::Clock::milliseconds() / 1000;
}

}  // namespace qj::ptime
