#pragma once
// Strategies of the status machine whose settings depend on how well the player's first games went. The sub
// id tells how well.

#include "Classes/dealing/strategies/StatusMachine.h"

namespace SS {

// Like BlockShapeStrategyC3, but with other templates.
class DealStrategy10 : public StatusMachine {
public:
    DealStrategy10();
    void onBeginGame() override;

protected:
    explicit DealStrategy10(const StatusRules& rules) : StatusMachine(rules) {}

    int bWaveAfterA = 2;  // number of relief deals after a trap or death deal; only read by DealStrategy10X
};

// Like BlockShapeStrategyC3, but with harder deals when the boards stay too easy, and with a short relief
// after every trap or death deal.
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
