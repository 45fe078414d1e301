#include "_Lib/LibTime.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdlib>
#include <ctime>

#include "_Lib/DayNumbers.h"
#include "engine/base/Clock.h"
#include "json11/json11.hpp"
#include "json11/parseOrNull.h"

using json11::Json;

namespace {

constexpr std::array monthNames = {"January", "February", "March",     "April",   "May",      "June",
                                   "July",    "August",   "September", "October", "November", "December"};

struct Field {
    LibTime::Unit unit;
    int LibTime::*value;
    const char* savedAs;
};
constexpr std::array fields = {
    Field{LibTime::Year, &LibTime::year, "y"},       Field{LibTime::Month, &LibTime::month, "mon"},
    Field{LibTime::Day, &LibTime::day, "d"},         Field{LibTime::Hour, &LibTime::hour, "h"},
    Field{LibTime::Minute, &LibTime::minute, "min"}, Field{LibTime::Second, &LibTime::second, "s"},
};

// Brings `low` into the range from 0 to `size` - 1, and changes `high` to make up for it: 75 seconds become
// 15 seconds and one more minute.
void carry(int& low, int size, int& high) {
    high += low / size;
    low %= size;
    if (low >= 0) return;
    low += size;
    --high;
}

void carryMonths(LibTime& time) {
    int sinceJanuary = time.month - 1;
    carry(sinceJanuary, 12, time.year);
    time.month = sinceJanuary + 1;
}

}  // namespace

const LibTime::Units LibTime::YMD = {Year, Month, Day};
const LibTime::Units LibTime::MDY = {Month, Day, Year};
const LibTime::Units LibTime::YM = {Year, Month};
const LibTime::Units LibTime::MY = {Month, Year};
const LibTime::Units LibTime::MD = {Month, Day};
const LibTime::Units LibTime::DH = {Day, Hour};
const LibTime::Units LibTime::HMS = {Hour, Minute, Second};
const LibTime::Units LibTime::YMDHMS = {Year, Month, Day, Hour, Minute, Second};

// ---- Making times

LibTime LibTime::current() {
    return utcToTime(secondsTo19000101());
}

LibTime LibTime::utcToTime(int64_t seconds) {
    const std::time_t moment = seconds;
    std::tm local{};
    localtime_r(&moment, &local);
    return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour,
            local.tm_min,         local.tm_sec,     seconds};
}

LibTime LibTime::dayToTime(int days) {
    using namespace std::chrono;
    LibTime time = current();
    time.year = time.month = time.day = 0;
    time.utcSeconds = 0;
    if (days < 0) return time;
    const year_month_day date = sys_days(1900y / 1 / 1) + std::chrono::days(days);
    time.year = static_cast<int>(date.year());
    time.month = static_cast<int>(static_cast<unsigned>(date.month()));
    time.day = static_cast<int>(static_cast<unsigned>(date.day()));
    return time;
}

void LibTime::weekID2Time(int week, LibTime& first, LibTime& last, int offset) {
    first = dayToTime(7 * week + offset - 8);
    last = dayToTime(7 * week + offset - 2);
}

// ---- Texts from times, and times from texts

void LibTime::initByStr(const std::string& saved) {
    const Json members = json11::parseOrNull(saved);
    for (const Field& field : fields) {
        const auto member = members.object_items().find(field.savedAs);
        if (member == members.object_items().end()) continue;
        // The text may be damaged, and sums of larger numbers could overflow.
        const int most = field.unit == Second ? 10'000'000 : 100'000;
        this->*field.value = std::clamp(member->second.int_value(), -most, most);
    }
}

std::string LibTime::toSaveStr() const {
    Json::object members;
    for (const Field& field : fields) members[field.savedAs] = this->*field.value;
    return Json(members).dump();
}

std::string LibTime::toStr(const Units& units, const std::string& separator, bool monthName) const {
    std::string text;
    bool first = true;
    for (const Unit unit : units) {
        for (const Field& field : fields) {
            if (field.unit != unit) continue;
            if (!first) text += separator;
            first = false;
            const int value = this->*field.value;
            if (unit == Month && monthName && value >= 1 && value <= 12) {
                text += monthNames[static_cast<size_t>(value - 1)];
            } else {
                text += (std::abs(value) <= 9 ? "0" : "") + std::to_string(value);
            }
        }
    }
    return text;
}

bool LibTime::isValid() const {
    for (const Field& field : fields) {
        if (this->*field.value < 0) return false;
    }
    return utcSeconds >= 0;
}

bool LibTime::isZero() const {
    for (const Field& field : fields) {
        if (this->*field.value != 0) return false;
    }
    return true;
}

// ---- Numbers of days, weeks and months

int LibTime::daysTo19000101() const {
    return daysTo19000101(year, month) + day;
}

int LibTime::daysTo19000101(int ofYear, int ofMonth) {
    return ::daysTo19000101(ofYear, std::min(ofMonth, 13));  // a month above 12 means the end of the year
}

int LibTime::todayTo19000101() {
    return ::todayTo19000101();
}

int LibTime::todayTo19000101(int64_t seconds) {
    return localDayTo19000101(seconds);
}

int64_t LibTime::secondsTo19000101() {
    return static_cast<int64_t>(engine::Clock::seconds());
}

bool LibTime::equalWeek(const LibTime& other) const {
    return (daysTo19000101() - 1) / 7 == (other.daysTo19000101() - 1) / 7;
}

// Returns the weekday, from 1 for Monday to 7 for Sunday. January and February count as months 13 and 14 of
// the year before, so that the leap day comes last.
int LibTime::weekDay(const LibTime& date) {
    const bool early = date.month <= 2;
    const int m = early ? date.month + 12 : date.month;
    const int y = early ? date.year - 1 : date.year;
    return (2 * m + date.day + y + y / 4 - y / 100 + y / 400 + (3 * m + 3) / 5) % 7 + 1;
}

// ---- Lengths of months and years

int LibTime::daysInMonth(int ofYear, int ofMonth) {
    return ::daysInMonth(ofYear, ofMonth);
}

int LibTime::daysInMonth(int monthID) {
    return daysInMonth((monthID - 1) / 12, (monthID - 1) % 12 + 1);
}

int LibTime::daysInYear(int ofYear) {
    return ::daysInYear(ofYear);
}

// ---- Spans of time

LibTime LibTime::delta(const LibTime& other) const {
    int days = daysTo19000101() - other.daysTo19000101();
    int seconds = (hour - other.hour) * 3600 + (minute - other.minute) * 60 + (second - other.second);
    if (days > 0) {
        seconds += secondsADay;
        days += seconds / secondsADay - 1;
        seconds %= secondsADay;
    }
    return {0, 0, days, seconds / 3600, seconds % 3600 / 60, seconds % 60, 0};
}

LibTime LibTime::deltaByUTC(const LibTime& other) const {
    const int64_t span = utcSeconds - other.utcSeconds;
    const int rest = static_cast<int>(span % secondsADay);
    return {0, 0, static_cast<int>(span / secondsADay), rest / 3600, rest % 3600 / 60, rest % 60, span};
}

LibTime LibTime::operator+(const LibTime& span) const {
    LibTime sum;
    for (const Field& field : fields) sum.*field.value = this->*field.value + span.*field.value;
    carry(sum.second, 60, sum.minute);
    carry(sum.minute, 60, sum.hour);
    carry(sum.hour, 24, sum.day);

    // Turns surplus days into months. Each month takes away its own number of days.
    carryMonths(sum);
    for (int length; sum.day > (length = daysInMonth(sum.year, sum.month)); carryMonths(sum)) {
        sum.day -= length;
        ++sum.month;
    }
    while (sum.day < 1) {
        --sum.month;
        carryMonths(sum);
        sum.day += daysInMonth(sum.year, sum.month);
    }
    return sum;
}

LibTime LibTime::remainInWeek(int offset) const {
    const int daysGone = (weekDayIn_1_7() - 1 - offset + 8) % 7;
    return {0, 0, 6 - daysGone, 23 - hour, 59 - minute, 60 - second, 0};
}

LibTime LibTime::remainInDay() {
    const LibTime now = current();
    return {0, 0, 0, 23 - now.hour, 59 - now.minute, 60 - now.second, 0};
}
