#pragma once
// Strategies that are based on StatusMachine and differ from BlockShapeStrategyC3 only in their rules.

#include "Classes/dealing/strategies/StatusMachine.h"

namespace SS {

// Like BlockShapeStrategyC3, but right after the easy deals come deals that fill the board. After every trap
// or death deal, a few deals help the player.
class BlockShapeStrategyC : public StatusMachine {
public:
    BlockShapeStrategyC();
};

// Like BlockShapeStrategyC3, but with deals for beginners. Most of these deals come from the search
// TianKuai_LowSkillGaoOuHe.
class DealStrategy21 : public StatusMachine {
public:
    DealStrategy21();
};

// Like BlockShapeStrategyC3, but the first three deals fill the board.
class DealStrategy23X : public StatusMachine {
public:
    DealStrategy23X();
};

}  // namespace SS
