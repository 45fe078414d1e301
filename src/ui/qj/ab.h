#pragma once
// Test groups that a player keeps for good, and choices by weight.

#include <string>
#include <utility>
#include <vector>

namespace qj::ab {

void setAbTestValue(const std::string& key, int value, int unused);

// The player's group. The first call draws it, from 1 to `count` and moved by `offset`, or by rates.
int setAbTestGroup(const std::string& key, int count, int unused, int offset);
int setAbTestGroupRate(const std::string& key, const std::vector<int>& rates, const std::vector<int>& values,
                       int unused);

// The value whose rate was drawn; 0 when nothing can be drawn.
int randomByRate(const std::vector<int>& rates, const std::vector<int>& values, bool cRandom = false);

// Each item ends at its threshold; the last one's is the total.
using WeightItem = std::pair<std::vector<int>, int>;
std::vector<int> getRandomWeightItem(const std::vector<WeightItem>& items, int total);

}  // namespace qj::ab
