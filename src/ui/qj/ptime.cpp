/*
 * Formats durations and reads the clock, without keeping any state.
 */
#include "ui/qj/ptime.h"

#include "_Lib/LibTime.h"
#include "engine/base/Clock.h"
#include "engine/services/Log.h"

namespace qj::ptime {

// Only format 3 carries minutes over into hours: 3725 seconds give "01:02:05" there, but "62:05"
// in format 2 and "00:62:05" in the others.
std::string convertTimeIntervalToString(int seconds, int format) {
    const int minutes = seconds / 60;
    if (format == 2) return engine::format("%02d:%02d", minutes, seconds % 60);
    if (format == 3) return engine::format("%02d:%02d:%02d", minutes / 60, minutes % 60, seconds % 60);
    return engine::format("00:%02d:%02d", minutes, seconds % 60);
}

std::vector<int> getCurrentDateTime() {
    const LibTime now = LibTime::current();
    return {now.year, now.month, now.day, now.hour, now.minute, now.second};
}

// The whole-number division drops the started second.
int64_t secondsTo19000101() {
    return engine::Clock::milliseconds() / 1000;
}

}  // namespace qj::ptime
