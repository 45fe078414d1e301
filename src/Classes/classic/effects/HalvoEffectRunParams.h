#pragma once
// The parameters of the feedback effects of the classic screen.

#include "_Lib/LibEffect.h"

struct HalvoEffectRunParams : LibEffectRunParams {
    int value = 0;  // number of lines cleared at once
};

struct HalvoEffectRunParams2 : LibEffectRunParams {
    bool horizontal = false;  // true: the cleared line is a row, false: a column
};

struct HalvoEffectRunParams3 : LibEffectRunParams {
    int combo = 0;  // number of clears in the combo, from 2 to 5
};

struct HalvoEffectRunParams6 : LibEffectRunParams {
    int score = 0;  // the points gained
};
