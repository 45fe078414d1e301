#pragma once
// Puts players into test groups, which they keep for good, and makes random choices by weight.

#include <string>
#include <utility>
#include <vector>

namespace qj::ab {

void setAbTestValue(const std::string& key, int value, int unused);

// Returns the player's group in the test `key`. The first call chooses it at random: a number from 1 to
// `count`, plus `offset`.
int setAbTestGroup(const std::string& key, int count, int unused, int offset);
// Returns the player's group in the test `key`. The first call chooses it from `values` at random, as
// `randomByRate` does.
int setAbTestGroupRate(const std::string& key, const std::vector<int>& rates, const std::vector<int>& values,
                       int unused);

// Returns one of the values, chosen at random. The chance of each is its rate divided by the sum of the
// rates. Returns 0 when the sum is 0.
int randomByRate(const std::vector<int>& rates, const std::vector<int>& values, bool cRandom = false);

// The values of one item, and the sum of the weights of this item and all items before it.
using WeightItem = std::pair<std::vector<int>, int>;
// Chooses an item at random, by its weight, and returns its values. `total` is the sum of all weights.
std::vector<int> getRandomWeightItem(const std::vector<WeightItem>& items, int total);

}  // namespace qj::ab
