// Names the strategy that deals for each strategy group and sub id. Strategy groups are not the groups of
// players: `CbCfg::getStategyGroupID` tells which strategy group the player's group has.

#include <map>

#include "Classes/dealing/controllers/StrategyFactory.h"
#include "Classes/dealing/deals/DealStrategy28.h"
#include "Classes/dealing/deals/DealStrategy9997.h"
#include "Classes/dealing/deals/DealStrategyHqm.h"
#include "Classes/dealing/deals/GroupDeals.h"
#include "Classes/dealing/deals/LoopStrategies.h"
#include "Classes/dealing/strategies/GroupStrategies.h"

namespace SS {

namespace {

using Maker = std::unique_ptr<BlockShapeStrategyBase> (*)();

template <class Strategy, auto... parameters>
std::unique_ptr<BlockShapeStrategyBase> make() {
    return std::make_unique<Strategy>(parameters...);
}

// The strategy groups that have the same strategy for every sub id. The key is the group.
const std::map<int, Maker> wholeGroups{
    {9998, make<BlockShapeStrategyC3>},
    {9999, make<BlockShapeStrategyZ>},
};

// The strategy of each group for sub id 0. The key is the group.
const std::map<int, Maker> byGroup{
    {5, make<BlockShapeStrategyA>},   {6, make<BlockShapeStrategyB>},   {7, make<BlockShapeStrategyC>},
    {8, make<BlockShapeStrategyC1>},  {9, make<BlockShapeStrategyC2>},  {10, make<BlockShapeStrategyC3>},
    {11, make<BlockShapeStrategyC2>}, {12, make<BlockShapeStrategyC2>}, {13, make<BlockShapeStrategyC3>},
    {14, make<BlockShapeStrategyC3>}, {17, make<BlockShapeStrategyC3>}, {18, make<BlockShapeStrategyC3>},
    {21, make<BlockShapeStrategyC3>}, {23, make<DealStrategy23X>},      {27, make<BlockShapeStrategyC3>},
    {28, make<DealStrategy28Front5>}, {29, make<BlockShapeStrategyC3>}, {31, make<DealStrategyHqm2, 20>},
    {32, make<BlockShapeStrategyC3>}, {103, make<DealStrategyHqm1>},    {104, make<DealStrategyHqm2>},
    {105, make<DealStrategyHqm3>},
};

struct SubIds {
    int first;
    int last;
    Maker strategy;
};

const SubIds bySubId[] = {
    {1, 2, make<BlockShapeStrategyE1>},   {3, 6, make<BlockShapeStrategyE>},
    {11, 12, make<BlockShapeStrategyF1>}, {13, 16, make<BlockShapeStrategyF>},
    {21, 22, make<DealStrategy10>},       {23, 26, make<DealStrategy10X>},
    {31, 32, make<DealStrategy10>},       {33, 36, make<DealStrategy10X>},
    {41, 42, make<DealStrategy10>},       {43, 46, make<DealStrategy10X>},
    {51, 52, make<DealStrategy10>},       {53, 56, make<DealStrategy10X>},
    {61, 62, make<DealStrategy21>},       {63, 66, make<DealStrategy10X>},
    {71, 72, make<DealStrategy23X12>},    {73, 76, make<DealStrategy23X345>},
    {81, 82, make<DealStrategy28_12>},    {83, 86, make<DealStrategy28_X>},
    {91, 92, make<DealStrategy10>},       {93, 96, make<DealStrategy10X>},
    {97, 97, make<DealStrategyHqm2>},     {9971, 9976, make<DealStrategy9997>},
    {9981, 9986, make<DealStrategy9997>}, {9994, 9994, make<DealStrategyHqm2_1>},
    {9995, 9995, make<DealStrategyHqm2>},
};

// The strategy for all groups and sub ids that the tables do not list.
constexpr Maker otherwise = make<BlockShapeStrategyB>;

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
