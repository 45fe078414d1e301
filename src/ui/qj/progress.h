#pragma once
// Replaces a sprite by a progress display that shows the sprite's picture.

#include "engine/drawing/Sprite.h"
#include "engine/widgets/ProgressTimer.h"

namespace qj::progress {

engine::ProgressTimer* createProgressBar(engine::Sprite* sprite, bool vertical);
engine::ProgressTimer* createProgressRad(engine::Sprite* sprite);

}  // namespace qj::progress
