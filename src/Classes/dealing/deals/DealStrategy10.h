#pragma once
// The status machine with settings of their own for each band of players, which the sub id names.

#include "Classes/dealing/strategies/StatusMachine.h"

namespace SS {

// As BlockShapeStrategyC3 with other templates.
class DealStrategy10 : public StatusMachine {
public:
    DealStrategy10();
    void onBeginGame() override;

protected:
    explicit DealStrategy10(const StatusRules& rules) : StatusMachine(rules) {}

    int bWaveAfterA = 2;  // deals of relief after a trap or death deal, where there is any
};

// As BlockShapeStrategyC3, with harder deals on boards that stay too easy, and a short relief after every
// trap or death deal.
class DealStrategy10X : public DealStrategy10 {
public:
    DealStrategy10X();

protected:
    explicit DealStrategy10X(const StatusRules& rules) : DealStrategy10(rules) {}
    void changeStatus(BSStatus next) override;
};

// The same two with first deals that fill the board.
class DealStrategy23X12 : public DealStrategy10 {
public:
    DealStrategy23X12();
};

class DealStrategy23X345 : public DealStrategy10X {
public:
    DealStrategy23X345();
};

}  // namespace SS
