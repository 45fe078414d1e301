#pragma once
// Reads easings: "linear", "instant", "sineOut", "rateIn(3)", "elasticOut(0.3)", "bezier(0.3 0 0.6 1)".

#include "Values.h"

namespace scenes {

void readEasing(Words& words, LumoraInfo::Easing& easing);

}  // namespace scenes
