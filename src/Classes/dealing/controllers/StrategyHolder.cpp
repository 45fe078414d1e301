/*
 * Passes deals and search results between the game and the present strategy, and swaps strategies
 * between games. A new strategy gets its controller before its data key and its start.
 * beginWithSubId restores stored state last, so that the start cannot overwrite it.
 */
#include "Classes/dealing/controllers/StrategyHolder.h"

#include <utility>

#include "Classes/dealing/controllers/StrategyFactory.h"

namespace SS {

const std::map<int, int> StrategyHolder::highLineScores{{1, 10},  {2, 50},  {3, 100},
                                                        {4, 200}, {5, 500}, {6, 800}};

void StrategyHolder::calculateChukuai(GameCallback callback) {
    startDeal(curStrategy, std::move(callback), false);
}

void StrategyHolder::reliveChukuai(GameCallback callback) {
    startDeal(curStrategy, std::move(callback), true);
}

void StrategyHolder::chukuaiCallBack(const SubThreadReturn& result, RefreshShapeType kind, bool solvable) {
    followSearch(curStrategy, result, kind, solvable);
    // A callback that is still set means that another search is under way, so the state is stored
    // only once the game has its shapes.
    const bool isAnswered = !gameCallback;
    if (curStrategy && isAnswered) curStrategy->toBackground();
}

void StrategyHolder::beginWith(std::shared_ptr<BlockShapeStrategyBase> strategy, const std::string& dataKey) {
    onLevelEnd();
    curStrategy = std::move(strategy);
    curStrategy->controller = this;
    if (!dataKey.empty()) curStrategy->initWithDataKey(dataKey);
    curStrategy->onBeginGame();
}

void StrategyHolder::beginWithSubId(int group, int subId, const std::string& dataKey) {
    std::shared_ptr<BlockShapeStrategyBase> strategy = StrategyFactory::createStrategy(group, subId);
    strategy->gameDelegate = delegate;
    strategy->initStartegy(group);
    // Must be set before beginWith, because onBeginGame may choose settings by the sub id.
    strategy->subId = subId;
    beginWith(std::move(strategy), dataKey);
    if (dataFs->getGameInfo().wave > 0) curStrategy->updateBySaveData();
}

void StrategyHolder::onLevelEnd() {
    if (!curStrategy) return;
    curStrategy->onLevelEnd();
    curStrategy.reset();
}

void StrategyHolder::updateOtherStrategyBySubId(int subId) {
    // Sub id 9974 gives 4 and so the higher line scores, while 97 gives 7 and changes nothing.
    const int band = subId % 10;
    if (band == 1 || band == 2) useTip = true;
    if (band < 3 || band > 6) return;
    useTip = false;
    useNewScore = true;
    lineScoreTable = highLineScores;
}

}  // namespace SS
