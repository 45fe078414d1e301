#pragma once
// Strategies of whole groups that differ from the status machine's others by their tables alone.

#include "Classes/dealing/strategies/StatusMachine.h"

namespace SS {

// As BlockShapeStrategyC3, but the fills begin after a few easy deals, and a short relief follows every trap
// or death deal.
class BlockShapeStrategyC : public StatusMachine {
public:
    BlockShapeStrategyC();
};

// As BlockShapeStrategyC3, with deals for beginners: few of its shapes need any skill to place.
class DealStrategy21 : public StatusMachine {
public:
    DealStrategy21();
};

// As BlockShapeStrategyC3 with first deals that fill the board.
class DealStrategy23X : public StatusMachine {
public:
    DealStrategy23X();
};

}  // namespace SS
