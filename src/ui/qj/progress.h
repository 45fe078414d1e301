#pragma once

#include "engine/drawing/Sprite.h"
#include "engine/widgets/ProgressTimer.h"

namespace qj::progress {

// createProgressBar and createProgressRad replace a sprite by a progress display that shows the sprite's
// picture. The middle of the display lies at the sprite's position. The sprite's anchor point and scale do
// not count. With `vertical` a bar grows upwards, otherwise to the right.
engine::ProgressTimer* createProgressBar(engine::Sprite* sprite, bool vertical);
engine::ProgressTimer* createProgressRad(engine::Sprite* sprite);

}  // namespace qj::progress
