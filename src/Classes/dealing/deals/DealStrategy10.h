#pragma once
// Strategies that are based on StatusMachine. Their settings depend on how well the player's first games
// went, which the sub id tells.

#include "Classes/dealing/strategies/StatusMachine.h"

namespace SS {

// Like BlockShapeStrategyC3, but with other templates.
class DealStrategy10 : public StatusMachine {
public:
    DealStrategy10();
    void onBeginGame() override;

protected:
    explicit DealStrategy10(const StatusRules& rules) : StatusMachine(rules) {}

    // How many deals help the player after a trap or death deal. Only DealStrategy10X reads this.
    int bWaveAfterA = 2;
};

// Like BlockShapeStrategyC3, but the deals get harder when the board stays too easy. After every trap or
// death deal, a few deals help the player.
class DealStrategy10X : public DealStrategy10 {
public:
    DealStrategy10X();

protected:
    explicit DealStrategy10X(const StatusRules& rules) : DealStrategy10(rules) {}
    void changeStatus(BSStatus next) override;
};

// Like DealStrategy10, but the first three deals fill the board.
class DealStrategy23X12 : public DealStrategy10 {
public:
    DealStrategy23X12();
};

// Like DealStrategy10X, but the first three deals fill the board.
class DealStrategy23X345 : public DealStrategy10X {
public:
    DealStrategy23X345();
};

}  // namespace SS
