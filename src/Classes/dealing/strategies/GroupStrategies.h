#pragma once
// The strategies of the status machine that differ by their tables alone, or nearly so.

#include "Classes/dealing/strategies/StatusMachine.h"

namespace SS {

// After the easy deals a long relief, then loops of fills that each end in a trap or death deal.
class BlockShapeStrategyC3 : public StatusMachine {
public:
    BlockShapeStrategyC3();
};

// As C3, but relief follows every trap or death deal, and lasts a while.
class BlockShapeStrategyC1 : public StatusMachine {
public:
    BlockShapeStrategyC1();
    void updateTime(float seconds) override { statusSeconds += seconds; }

protected:
    void changeStatus(BSStatus next) override;
    bool isReliefOver(int deals) const override;
};

// After the easy deals up to eight fills, a last one that crowds the board, tries of a trap or death deal
// until one succeeds, and a short relief; then the fills begin again.
class BlockShapeStrategyC2 : public StatusMachine {
public:
    BlockShapeStrategyC2();
};

// As C2. How long the easy deals last depends on the sub id.
class BlockShapeStrategyE : public StatusMachine {
public:
    BlockShapeStrategyE();
};

// As E, with harder deals on boards that stay too easy.
class BlockShapeStrategyF : public StatusMachine {
public:
    BlockShapeStrategyF();
};

// As E, with templates of their own for the easy deals.
class BlockShapeStrategyE1 : public StatusMachine {
public:
    BlockShapeStrategyE1();
};

class BlockShapeStrategyF1 : public StatusMachine {
public:
    BlockShapeStrategyF1();
};

// The easy deals of E1 for the whole game.
class BlockShapeStrategyZ : public StatusMachine {
public:
    BlockShapeStrategyZ();
    void onBeginGame() override;
};

}  // namespace SS
