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

int daysInYear(int year) {
    return (year % 4 == 0 && year % 100 != 0) || year % 400 == 0 ? 366 : 365;
}

int daysInMonth(int year, int month) {
    if (month == 2) return daysInYear(year) - 337;
    const bool isLong = month >= 1 && month <= 12 && (month < 8) == (month % 2 == 1);
    return isLong ? 31 : 30;
}

int daysTo19000101(int year, int month) {
    int days = 0;
    for (int past = 1900; past < year; ++past) days += daysInYear(past);
    for (int past = 1; past < month; ++past) days += daysInMonth(year, past);
    return days;
}

int todayTo19000101() {
    const std::tm now = localTime();
    return daysTo19000101(now.tm_year + 1900, now.tm_mon + 1) + now.tm_mday - 1;
}

int64_t secondsTo19000101() {
    return engine::Clock::milliseconds() / 1000;
}

}  // namespace qj::ptime
