#pragma once

#include <string>

#include "Classes/dealing/controllers/BlockStrategyData.h"
#include "Classes/dealing/controllers/StrategyHolder.h"

namespace SS {

// The usual controller. For each game, StrategyFactory chooses a strategy by the strategy group and the
// player.
class BlockShapeStrategyCtrl : public StrategyHolder {
public:
    // `strategyDataKey` is the key under which the chosen sub id is stored. `dataKey` is the key for the
    // state of the strategy.
    BlockShapeStrategyCtrl(const std::string& strategyDataKey, std::string dataKey);

    void initStartegy(int strategyGroupId) override { strategyGroup = strategyGroupId; }
    // Chooses a strategy for the game. Does nothing while a strategy is already chosen.
    void onLevelBegin(const sGameInfo& info) override;

private:
    void setCtrlStrategy(int subId);
    void scoreByDays(int subId);

    int strategyGroup = 0;
    BlockStrategyData strategyData;
    std::string dataKey;
};

}  // namespace SS
