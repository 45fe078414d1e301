#pragma once
// Deals to beginners from a growing pool of shapes, and to the best players by DealStrategyHqm2. All others
// get a strategy that suits the scores of their first five games.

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
