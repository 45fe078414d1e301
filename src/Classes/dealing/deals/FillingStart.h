#pragma once

#include "Classes/dealing/strategies/StatusRules.h"

namespace SS {

// Returns these rules, changed so that the first three deals of a game fill the board, as strategy group 23
// needs it.
constexpr StatusRules withFillingStart(StatusRules rules) {
    rules.openingWaves = 3;
    rules.opening = {RefreshShapeType::TianKuai_Blast, 9};
    return rules;
}

}  // namespace SS
