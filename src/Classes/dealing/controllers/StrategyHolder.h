#pragma once
// What the controllers share: one strategy deals at a time, and its sub id decides how placements score.

#include <map>
#include <memory>
#include <string>

#include "Classes/dealing/BlockShapeStrategyCtrlBase.h"

namespace SS {

class StrategyHolder : public BlockShapeStrategyCtrlBase {
public:
    void calculateChukuai(GameCallback callback) override;
    void reliveChukuai(GameCallback callback) override;
    // Stores the strategy's state with each deal, so that a game that is left or killed goes on as it was.
    void chukuaiCallBack(const SubThreadReturn& result, RefreshShapeType kind, bool solvable) override;
    void onLevelEnd() override;

protected:
    // Lets the strategy deal from now on; one that is still held ends. Its state is stored under the key,
    // unless that is empty.
    void beginWith(std::shared_ptr<BlockShapeStrategyBase> strategy, const std::string& dataKey);

    // The same with the factory's strategy. In a game under way it goes on where it was.
    void beginWithSubId(int group, int subId, const std::string& dataKey);

    // For the sub ids whose last digit is a band of the front-5 score. Settings stay until another sub id
    // replaces them.
    void updateOtherStrategyBySubId(int subId);

    static const std::map<int, int> highLineScores;

    std::shared_ptr<BlockShapeStrategyBase> curStrategy;  // null between levels
};

}  // namespace SS
