/*
 * Turns the clock's present second into text; the two public functions differ only in the
 * converter they pass, for local time or UTC.
 */
#include "sdk/analytics/log/TimeText.h"

#include <ctime>

#include "engine/base/Clock.h"

namespace {

std::string timeText(const char* format, tm* convert(const time_t*, tm*)) {
    const auto now = static_cast<time_t>(engine::Clock::seconds());
    tm parts{};
    convert(&now, &parts);
    char text[64];
    // If the result and its final zero do not fit into 64 bytes, `strftime` returns 0 and the text
    // is empty.
    return {text, strftime(text, sizeof text, format, &parts)};
}

}  // namespace

std::string localTimeText(const char* format) {
    return timeText(format, localtime_r);
}

std::string utcTimeText(const char* format) {
    return timeText(format, gmtime_r);
}
