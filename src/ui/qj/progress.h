#pragma once
// Turns a sprite of a screen into a progress display, in its place.

#include "engine/drawing/Sprite.h"
#include "engine/widgets/ProgressTimer.h"

namespace qj::progress {

engine::ProgressTimer* createProgressBar(engine::Sprite* sprite, bool vertical);
engine::ProgressTimer* createProgressRad(engine::Sprite* sprite);

}  // namespace qj::progress
