#pragma once
// What the feedback effects of the classic screen are run with.

#include "_Lib/LibEffect.h"

struct HalvoEffectRunParams : LibEffectRunParams {
    int value = 0;  // lines cleared at once
};

struct HalvoEffectRunParams2 : LibEffectRunParams {
    bool horizontal = false;  // along a row
};

struct HalvoEffectRunParams3 : LibEffectRunParams {
    int combo = 0;
};

struct HalvoEffectRunParams6 : LibEffectRunParams {
    int score = 0;
};
