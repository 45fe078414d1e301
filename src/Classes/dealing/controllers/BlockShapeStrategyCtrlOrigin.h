#pragma once
// Controllers that use the same strategy in every game, whatever the player's scores.

#include "Classes/dealing/controllers/StrategyHolder.h"

namespace SS {

class BlockShapeStrategyCtrlOrigin : public StrategyHolder {
public:
    void onLevelBegin(const sGameInfo& info) override;
    void onLevelEnd() override {}  // does nothing: the strategy and its stored state are kept
};

class BlockShapeStrategyCtrlOriginWithC3W : public BlockShapeStrategyCtrlOrigin {
public:
    void onLevelBegin(const sGameInfo& info) override;
};

}  // namespace SS
