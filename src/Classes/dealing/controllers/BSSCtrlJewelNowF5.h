#pragma once

#include "Classes/dealing/controllers/StrategyHolder.h"

namespace SS {

// The controller for strategy groups 203 and 204. Players who are not past level 5 get shapes from a growing
// pool. For the best players DealStrategyHqm2 deals, for all others a strategy that suits the scores of their
// first five games.
class BSSCtrlJewelNowF5 : public StrategyHolder {
public:
    // The variant is 0 for strategy group 203 and 1 for 204.
    explicit BSSCtrlJewelNowF5(int jewelVariant) : jewelVariant(jewelVariant) {}

    void onLevelBegin(const sGameInfo& info) override;

private:
    const int jewelVariant;
};

}  // namespace SS
