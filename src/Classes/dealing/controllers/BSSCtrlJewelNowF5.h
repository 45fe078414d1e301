#pragma once
// Lets beginners play with a growing pool of shapes, the best players with weighted draws, and the others
// with a strategy for their band.

#include "Classes/dealing/controllers/StrategyHolder.h"

namespace SS {

class BSSCtrlJewelNowF5 : public StrategyHolder {
public:
    explicit BSSCtrlJewelNowF5(int jewelVariant) : jewelVariant(jewelVariant) {}  // 0 or 1

    void onLevelBegin(const sGameInfo& info) override;

private:
    const int jewelVariant;
};

}  // namespace SS
