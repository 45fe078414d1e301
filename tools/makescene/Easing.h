#pragma once

#include "Values.h"

namespace scenes {

// Reads easings: "linear", "instant", "sineOut", "rateIn(3)", "elasticOut(0.3)", "bezier(0.3 0 0.6 1)".
void readEasing(Words& words, LumoraInfo::Easing& easing);

}  // namespace scenes
