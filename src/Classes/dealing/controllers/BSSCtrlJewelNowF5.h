#pragma once
// Deals to beginners from a growing pool of shapes, to the best players by DealStrategyHqm2, and to all
// others by a strategy for their band of scores.

#include "Classes/dealing/controllers/StrategyHolder.h"

namespace SS {

class BSSCtrlJewelNowF5 : public StrategyHolder {
public:
    // The variant is 0 for strategy group 203 and 1 for 204.
    explicit BSSCtrlJewelNowF5(int jewelVariant) : jewelVariant(jewelVariant) {}

    void onLevelBegin(const sGameInfo& info) override;

private:
    const int jewelVariant;
};

}  // namespace SS
