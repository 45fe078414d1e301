#include "Classes/dealing/DealingTools.h"

#include <ctime>
#include <numeric>
#include <random>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"

using json11::Json;

namespace SS {
namespace {

std::tm localDate(int64_t seconds) {
    const std::time_t time = seconds;
    std::tm date{};
    localtime_r(&time, &date);
    return date;
}

int64_t now() {
    return engine::Clock::milliseconds() / 1000;
}

}  // namespace

// ---- Chance

bool happen(int percent) {
    return engine::Random::integer(0, 99) < percent;
}

int randomByRate(const std::vector<int>& rates, const std::vector<int>& values) {
    if (rates.empty()) return 0;
    const int total = std::accumulate(rates.begin(), rates.end(), 0);
    if (total <= 0) return values[engine::Random::integer(0, static_cast<int>(rates.size()) - 1)];
    int rest = engine::Random::integer(1, total);
    size_t i = 0;
    while ((rest -= rates[i]) > 0) ++i;
    return values[i];
}

int normalRandom(int low, int high, float meanRatio, float deviation) {
    std::mt19937 generator(std::random_device{}());
    const float mean = static_cast<float>(low) + static_cast<float>(high - low) * meanRatio;
    return static_cast<int>(std::normal_distribution<double>(mean, deviation)(generator));
}

// ---- Members of JSON objects

int intValue(const Json::object& members, const std::string& key, int fallback) {
    const auto found = members.find(key);
    return found == members.end() ? fallback : found->second.int_value();
}

void getIntArray(const Json::object& members, const std::string& key, std::vector<int>& list) {
    const auto found = members.find(key);
    if (found == members.end() || !found->second.is_array()) return;
    list.clear();
    for (const Json& item : found->second.array_items()) list.push_back(item.int_value());
}

void setIntArray(Json::object& members, const std::string& key, const std::vector<int>& list) {
    members[key] = list;
}

// ---- Calendar

int libTime_YMDID() {
    const std::tm date = localDate(now());
    return (date.tm_year + 1900) * 10000 + (date.tm_mon + 1) * 100 + date.tm_mday;
}

int daysInYear(int year) {
    return (year % 4 == 0 && year % 100 != 0) || year % 400 == 0 ? 366 : 365;
}

int daysInMonth(int year, int month) {
    switch (month) {
        case 1:
        case 3:
        case 5:
        case 7:
        case 8:
        case 10:
        case 12:
            return 31;
        case 2:
            return daysInYear(year) - 337;
        default:
            return 30;
    }
}

int daysTo19000101(int year, int month) {
    int days = 0;
    for (int before = 1900; before < year; ++before) days += daysInYear(before);
    for (int before = 1; before < month; ++before) days += daysInMonth(year, before);
    return days;
}

int todayTo19000101() {
    return localDayTo19000101(now());
}

int localDayTo19000101(int64_t seconds) {
    const std::tm date = localDate(seconds);
    return daysTo19000101(date.tm_year + 1900, 1) + date.tm_yday;
}

// ---- Other

int64_t opTimeUsedLog(const std::string& /*label*/) {
    return engine::Clock::milliseconds();
}

}  // namespace SS
