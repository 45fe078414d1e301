#include "Classes/dealing/controllers/BSSCtrlJewelNowF5.h"

#include "Classes/dealing/controllers/StrategyFactory.h"
#include "Classes/dealing/deals/DealStrategyHqm.h"
#include "Classes/dealing/strategies/BlockShapeStrategyOriginWithC3W.h"

namespace SS {

namespace {

const std::string dataKey = "BSSCtrlJewelNowF5";
constexpr int factoryGroup = 29;  // the strategy group from which this controller takes its strategies

struct Variant {
    // A player is one of the best if the first five games have brought at least this score in total.
    int front5Limit;
    int front5Steps[6];
    std::shared_ptr<BlockShapeStrategyBase> (*origin)();
};

template <class Strategy>
std::shared_ptr<BlockShapeStrategyBase> make() {
    return std::make_shared<Strategy>();
}

const Variant variants[] = {
    {3786, {4, 14, 785, 1212, 1785, 2896}, make<BlockShapeStrategyOrigin>},
    {7068, {4, 14, 2762, 3734, 4679, 6060}, make<BlockShapeStrategyOriginWithC3W>},
};

}  // namespace

void BSSCtrlJewelNowF5::onLevelBegin(const sGameInfo& /*info*/) {
    const Variant& variant = variants[jewelVariant];
    const StrategyFactory factory = StrategyFactory::forPlayer(delegate);
    const int front5Score = dataFs->getStatInfo().front5LevelTotalScore;
    if (!factory.pastLevel5) return beginWith(variant.origin(), dataKey);
    if (front5Score >= variant.front5Limit) return beginWith(make<DealStrategyHqm2>(), dataKey);

    const int subId = factory.calculateGroupBase13SubId(front5Score, variant.front5Steps, 20);
    updateOtherStrategyBySubId(subId);
    beginWithSubId(factoryGroup, subId, dataKey);
}

}  // namespace SS
