// Which strategy deals for which group and sub id.

#include <map>

#include "Classes/dealing/controllers/StrategyFactory.h"
#include "Classes/dealing/strategies/GroupStrategies.h"

namespace SS {

namespace {

using Maker = std::unique_ptr<BlockShapeStrategyBase> (*)();

template <class Strategy, auto... parameters>
std::unique_ptr<BlockShapeStrategyBase> make() {
    return std::make_unique<Strategy>(parameters...);
}

// These two leave the sub id no say.
const std::map<int, Maker> wholeGroups{
    {9998, make<BlockShapeStrategyC3>},
    {9999, make<BlockShapeStrategyZ>},
};

// For sub id 0, by group.
const std::map<int, Maker> byGroup{
    {8, make<BlockShapeStrategyC1>},  {9, make<BlockShapeStrategyC2>},  {10, make<BlockShapeStrategyC3>},
    {11, make<BlockShapeStrategyC2>}, {12, make<BlockShapeStrategyC2>}, {13, make<BlockShapeStrategyC3>},
    {14, make<BlockShapeStrategyC3>}, {17, make<BlockShapeStrategyC3>}, {18, make<BlockShapeStrategyC3>},
    {21, make<BlockShapeStrategyC3>}, {27, make<BlockShapeStrategyC3>}, {29, make<BlockShapeStrategyC3>},
    {32, make<BlockShapeStrategyC3>},
};

struct SubIds {
    int first;
    int last;
    Maker strategy;
};

const SubIds bySubId[] = {
    {1, 2, make<BlockShapeStrategyE1>},
    {3, 6, make<BlockShapeStrategyE>},
    {11, 12, make<BlockShapeStrategyF1>},
    {13, 16, make<BlockShapeStrategyF>},
};

// For all others.
constexpr Maker otherwise = make<BlockShapeStrategyC3>;

}  // namespace

std::unique_ptr<BlockShapeStrategyBase> StrategyFactory::createStrategy(int group, int subId) {
    if (const auto row = wholeGroups.find(group); row != wholeGroups.end()) return row->second();
    if (subId == 0) {
        const auto row = byGroup.find(group);
        return row == byGroup.end() ? otherwise() : row->second();
    }
    for (const SubIds& row : bySubId) {
        if (subId >= row.first && subId <= row.last) return row.strategy();
    }
    return otherwise();
}

}  // namespace SS
