/*
 * Picks the strategy for a game and sets the scoring that goes with it. A sub id carries the
 * choice: the factory computes it from the strategy group and the score of the player's first five
 * games, it is stored, and then it selects both the scoring settings and the strategy.
 */
#include "Classes/dealing/controllers/BlockShapeStrategyCtrl.h"

#include <fmt/format.h>

#include <utility>

#include "Classes/dealing/controllers/StrategyFactory.h"

namespace SS {

namespace {

const std::map<int, int> lowLineScores{{1, 10}, {2, 50}, {3, 100}, {4, 150}, {5, 200}, {6, 300}};
const std::map<int, int> comboBonuses{{3, 100},  {6, 100},  {9, 100},  {12, 100},
                                      {15, 100}, {18, 100}, {21, 100}, {24, 100}};

constexpr bool isIn(int subId, int first, int last) {
    return subId >= first && subId <= last;
}

}  // namespace

BlockShapeStrategyCtrl::BlockShapeStrategyCtrl(const std::string& strategyDataKey, std::string dataKey)
    : strategyData(strategyDataKey), dataKey(std::move(dataKey)) {}

void BlockShapeStrategyCtrl::onLevelBegin(const sGameInfo& /*info*/) {
    if (curStrategy) return;
    const int wave = dataFs->getGameInfo().wave;
    const int front5Score = dataFs->getStatInfo().front5LevelTotalScore;

    const StrategyFactory factory = StrategyFactory::forPlayer(delegate);
    int subId = factory.calculateSubId(strategyGroup, front5Score);
    levelDebugText = fmt::format("前5分:{}", front5Score);
    // For these two groups the factory also takes the wave and the sub id stored earlier, so
    // getSubGroupId has to be read before setSubGroupId overwrites it below.
    if ((strategyGroup == 27 || strategyGroup == 28) && subId > 0) {
        subId = factory.calculateSubIdWithPre(strategyGroup, wave, strategyData.getSubGroupId(), front5Score,
                                              levelDebugText);
    }
    strategyData.setSubGroupId(subId);
    strategyData.saveData();
    levelDebugText += fmt::format("\n策略分组:{},子策略:{} ===", strategyGroup, subId);

    setCtrlStrategy(subId);
    beginWithSubId(strategyGroup, subId, dataKey);
}

void BlockShapeStrategyCtrl::setCtrlStrategy(int subId) {
    if (isIn(subId, 31, 39)) return scoreByDays(subId);
    if (isIn(subId, 21, 29) || isIn(subId, 41, 69) || isIn(subId, 81, 89) || isIn(subId, 91, 99))
        return updateOtherStrategyBySubId(subId);

    // A sub id in none of the ranges leaves the settings untouched.
    if (isIn(subId, 9971, 9972) || isIn(subId, 9981, 9982)) useTip = true;
    if (isIn(subId, 9973, 9976) || isIn(subId, 9983, 9986)) useTip = false;
    if (isIn(subId, 9971, 9972)) {
        scoreScale = 0.65f;
        jewelScale = 0.75f;
    }
}

// Chooses the points for placements by the number of days since the player's first launch. For sub ids up to
// 36 also switches tips on or off.
void BlockShapeStrategyCtrl::scoreByDays(int subId) {
    struct Limits {
        int combo, high, low;
    };
    const bool isLowBand = subId <= 32;
    // Example: sub id 33 after 10 days has the limits 12, 6 and 3. As 10 is above 6, it gets the
    // high line scores, but not the combo bonuses, which need more than 12 days.
    const Limits limits = isLowBand ? Limits{24, 12, 6} : Limits{12, 6, 3};
    const int days = intervalDay2FirstLogin(delegate);

    if (subId <= 36) {
        useTip = isLowBand;
        useNewScore = true;
    }
    if (days <= limits.low) {
        // Has to follow the block above, which sets the flag to true for sub ids up to 36.
        useNewScore = false;
    } else {
        lineScoreTable = days > limits.high ? highLineScores : lowLineScores;
    }
    if (days > limits.combo) comboBonusTable = comboBonuses;
}

}  // namespace SS
