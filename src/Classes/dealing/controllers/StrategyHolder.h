#pragma once
// What most controllers share: one strategy deals at a time, and its sub id decides how placements score.

#include <map>
#include <memory>
#include <string>

#include "Classes/dealing/BlockShapeStrategyCtrlBase.h"

namespace SS {

class StrategyHolder : public BlockShapeStrategyCtrlBase {
public:
    void calculateChukuai(GameCallback callback) override;
    void reliveChukuai(GameCallback callback) override;
    // Goes on after a search. Also stores the strategy's state with each deal, so that a game that is left or
    // killed goes on as it was.
    void chukuaiCallBack(const SubThreadReturn& result, RefreshShapeType kind, bool solvable) override;
    void onLevelEnd() override;

protected:
    // Ends the present strategy and lets this one deal from now on. Its state is stored under `dataKey`,
    // unless that is empty.
    void beginWith(std::shared_ptr<BlockShapeStrategyBase> strategy, const std::string& dataKey);

    // Lets the strategy for this group and sub id deal from now on. In a game under way it goes on from its
    // stored state.
    void beginWithSubId(int group, int subId, const std::string& dataKey);

    // Reads settings from the last digit of the sub id. 1 and 2 switch tips on. 3 to 6 switch tips off and
    // let cleared lines score by `highLineScores`. Other digits change nothing.
    void updateOtherStrategyBySubId(int subId);

    static const std::map<int, int> highLineScores;

    std::shared_ptr<BlockShapeStrategyBase> curStrategy;  // null between levels
};

}  // namespace SS
