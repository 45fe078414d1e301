#pragma once
// Strategies that derive from StatusMachine. They differ from each other mostly in their rules.

#include "Classes/dealing/strategies/StatusMachine.h"

namespace SS {

// Deals easy shapes first, then 20 deals that help the player. After that it repeats a round: deals that fill
// the board, then a trap or death deal.
class BlockShapeStrategyC3 : public StatusMachine {
public:
    BlockShapeStrategyC3();
};

// Like BlockShapeStrategyC3, but a relief (deals that help the player) also follows every trap or death deal.
// Each relief lasts for at least six deals and more than 30 seconds.
class BlockShapeStrategyC1 : public StatusMachine {
public:
    BlockShapeStrategyC1();
    void updateTime(float seconds) override { statusSeconds += seconds; }

protected:
    void changeStatus(BSStatus next) override;
    bool isReliefOver(int deals) const override;
};

// Deals easy shapes first. After that it repeats a round: up to eight deals that fill the board, a deal with
// few chances to clear lines, a trap or death deal, and a short relief. If no trap or death deal is found, it
// searches for one again at the next deal.
class BlockShapeStrategyC2 : public StatusMachine {
public:
    BlockShapeStrategyC2();
};

// Like BlockShapeStrategyC2, but `subId` also sets how many seconds the easy deals last at least.
class BlockShapeStrategyE : public StatusMachine {
public:
    BlockShapeStrategyE();
};

// Like BlockShapeStrategyE, but the easy deals at the start become harder when the boards stay too easy.
class BlockShapeStrategyF : public StatusMachine {
public:
    BlockShapeStrategyF();
};

// Like BlockShapeStrategyE, but with templates of its own for the easy deals.
class BlockShapeStrategyE1 : public StatusMachine {
public:
    BlockShapeStrategyE1();
};

// Like BlockShapeStrategyF, but with templates of its own for the easy deals.
class BlockShapeStrategyF1 : public StatusMachine {
public:
    BlockShapeStrategyF1();
};

// Deals easy shapes for the whole game, much as BlockShapeStrategyE1 does at the start.
class BlockShapeStrategyZ : public StatusMachine {
public:
    BlockShapeStrategyZ();
    void onBeginGame() override;
};

}  // namespace SS
