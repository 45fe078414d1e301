/*
 * Draws a test group for a player once and keeps it in the user store, where later calls find it.
 * The weighted draws also work alone, without storing anything.
 */
#include "ui/qj/ab.h"

#include <cstdlib>
#include <functional>
#include <numeric>

#include "engine/base/Random.h"
#include "engine/files/UserStore.h"

using engine::Random;
using engine::UserStore;

namespace qj::ab {

namespace {

// Returns the player's stored group. If none is stored yet, `draw` chooses the group, which is then stored.
int keepGroup(const std::string& key, const std::function<int()>& draw) {
    // The value 0 stands for "no group yet". A draw that gives 0, as with rates that sum to 0, is
    // therefore repeated on the next call.
    int group = UserStore::getInstance()->getInt(key);
    if (group == 0) group = draw();
    setAbTestValue(key, group, 0);
    return group;
}

}  // namespace

void setAbTestValue(const std::string& key, int value, int /*unused*/) {
    UserStore::getInstance()->setInt(key, value);
    UserStore::getInstance()->flush();
}

int setAbTestGroup(const std::string& key, int count, int /*unused*/, int offset) {
    return keepGroup(key, [&] { return Random::integer(1, count) + offset; });
}

int setAbTestGroupRate(const std::string& key, const std::vector<int>& rates, const std::vector<int>& values,
                       int /*unused*/) {
    return keepGroup(key, [&] { return randomByRate(rates, values); });
}

int randomByRate(const std::vector<int>& rates, const std::vector<int>& values, bool cRandom) {
    const int sum = std::accumulate(rates.begin(), rates.end(), 0);
    if (sum < 1) return 0;
    int left = cRandom ? static_cast<int>(random() % sum) + 1 : Random::integer(1, sum);
    for (size_t i = 0; i < rates.size() && i < values.size(); ++i) {
        // Walks through the rates until the drawn number is used up. With rates 20, 30, 50 and a
        // draw of 35, `left` becomes 15, then -15, so the second value is returned.
        left -= rates[i];
        if (left <= 0) return values[i];
    }
    return 0;
}

std::vector<int> getRandomWeightItem(const std::vector<WeightItem>& items, int total) {
    if (total < 1) return {};
    const int drawn = Random::integer(1, total);
    for (const auto& [values, threshold] : items) {
        // Thresholds must ascend, as the first one that reaches the draw wins. Weights 10 and 30
        // give thresholds 10 and 40; a draw of 25 picks the second item.
        if (threshold >= drawn) return values;
    }
    return {};
}

}  // namespace qj::ab
