#pragma once
// Test groups that a player keeps for good, and choices by weight.

#include <string>
#include <utility>
#include <vector>

namespace qj::ab {

void setAbTestValue(const std::string& key, int value, int unused);

// Returns the player's group in the test `key`. The first call draws it: a number from 1 to `count`, plus
// `offset`.
int setAbTestGroup(const std::string& key, int count, int unused, int offset);
// Returns the player's group in the test `key`. The first call draws it from `values`, as `randomByRate`
// does.
int setAbTestGroupRate(const std::string& key, const std::vector<int>& rates, const std::vector<int>& values,
                       int unused);

// Draws one of the values. The chance of each is its rate divided by the sum of the rates. Returns 0 when
// nothing can be drawn.
int randomByRate(const std::vector<int>& rates, const std::vector<int>& values, bool cRandom = false);

// The values of one item, and the sum of the weights of this item and all items before it.
using WeightItem = std::pair<std::vector<int>, int>;
// Draws one item by its weight and returns its values. `total` is the sum of all weights.
std::vector<int> getRandomWeightItem(const std::vector<WeightItem>& items, int total);

}  // namespace qj::ab
