#pragma once
// Lets one strategy deal every game, whatever the player's scores.

#include "Classes/dealing/controllers/StrategyHolder.h"

namespace SS {

class BlockShapeStrategyCtrlOrigin : public StrategyHolder {
public:
    void onLevelBegin(const sGameInfo& info) override;
    void onLevelEnd() override {}  // keeps the strategy and its stored state
};

class BlockShapeStrategyCtrlOriginWithC3W : public BlockShapeStrategyCtrlOrigin {
public:
    void onLevelBegin(const sGameInfo& info) override;
};

}  // namespace SS
