#pragma once

#include <map>
#include <memory>
#include <string>

#include "Classes/dealing/BlockShapeStrategyCtrlBase.h"

namespace SS {

// The base of all controllers that deal: holds the strategy that chooses the shapes. The strategy's sub id
// decides how placements score.
class StrategyHolder : public BlockShapeStrategyCtrlBase {
public:
    void calculateChukuai(GameCallback callback) override;
    void reliveChukuai(GameCallback callback) override;
    // Hands the shapes that were found to the game, or starts another search. Also stores the strategy's
    // state with each deal, so that the game can be continued after the app was closed or killed.
    void chukuaiCallBack(const SubThreadReturn& result, RefreshShapeType kind, bool solvable) override;
    void onLevelEnd() override;

protected:
    // Ends the present strategy and lets `strategy` deal from now on. `dataKey` is the key under which the
    // state of the new strategy is stored; with an empty key it is not stored.
    void beginWith(std::shared_ptr<BlockShapeStrategyBase> strategy, const std::string& dataKey);

    // Makes the strategy for this group and sub id and lets it deal from now on. If the game has already
    // begun, the strategy continues from its stored state.
    void beginWithSubId(int group, int subId, const std::string& dataKey);

    // Reads settings from the last digit of the sub id. 1 and 2 switch tips on. 3 to 6 switch tips off and
    // let cleared lines score by `highLineScores`. Other digits change nothing.
    void updateOtherStrategyBySubId(int subId);

    static const std::map<int, int> highLineScores;

    // The strategy that chooses the shapes. Null before the first game; most controllers also drop it when a
    // game ends.
    std::shared_ptr<BlockShapeStrategyBase> curStrategy;
};

}  // namespace SS
