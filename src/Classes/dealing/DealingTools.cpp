/*
 * Gives the dealing layer random choices, tolerant access to JSON members, today's date and a
 * clock. The functions keep no state here and do not depend on each other. Random numbers come
 * from `engine::Random`, except in `normalRandom`, which seeds its own generator in each call.
 */
#include "Classes/dealing/DealingTools.h"

#include <numeric>
#include <random>

#include "_Lib/LibTime.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"

using json11::Json;

namespace SS {

// ---- Chance

bool happen(int percent) {
    // With 30 percent, the draws 0 to 29 count. So 0 never happens and 100 always does.
    return engine::Random::integer(0, 99) < percent;
}

int randomByRate(const std::vector<int>& rates, const std::vector<int>& values) {
    if (rates.empty()) return 0;
    const int total = std::accumulate(rates.begin(), rates.end(), 0);
    if (total <= 0) return values[engine::Random::integer(0, static_cast<int>(rates.size()) - 1)];
    // With the rates {2, 0, 3}, draws 1 and 2 pick the first value and 3 to 5 the third. A rate of
    // 0 is never picked.
    int rest = engine::Random::integer(1, total);
    size_t i = 0;
    while ((rest -= rates[i]) > 0) ++i;
    return values[i];
}

int normalRandom(int low, int high, float meanRatio, float deviation) {
    std::mt19937 generator(std::random_device{}());
    const float mean = static_cast<float>(low) + static_cast<float>(high - low) * meanRatio;
    // The cast cuts off the fraction: 4.9 becomes 4.
    return static_cast<int>(std::normal_distribution<double>(mean, deviation)(generator));
}

// ---- Members of JSON objects

int intValue(const Json::object& members, const std::string& key, int fallback) {
    const auto found = members.find(key);
    // The fallback is only for a missing key. A member that is not a number gives 0.
    return found == members.end() ? fallback : found->second.int_value();
}

void getIntArray(const Json::object& members, const std::string& key, std::vector<int>& list) {
    const auto found = members.find(key);
    // The list keeps its former content here, so callers can fill in defaults beforehand.
    if (found == members.end() || !found->second.is_array()) return;
    list.clear();
    for (const Json& item : found->second.array_items()) list.push_back(item.int_value());
}

void setIntArray(Json::object& members, const std::string& key, const std::vector<int>& list) {
    members[key] = list;
}

// ---- Calendar

int libTime_YMDID() {
    return LibTime::current().YMDID();
}

// ---- Other

int64_t opTimeUsedLog(const std::string& /*label*/) {
    return engine::Clock::milliseconds();
}

}  // namespace SS
