#pragma once
// How the strategies of strategy group 23 begin a game.

#include "Classes/dealing/strategies/StatusRules.h"

namespace SS {

// Returns the rules with three deals at the start that fill the board.
constexpr StatusRules withFillingStart(StatusRules rules) {
    rules.openingWaves = 3;
    rules.opening = {RefreshShapeType::TianKuai_Blast, 9};
    return rules;
}

}  // namespace SS
