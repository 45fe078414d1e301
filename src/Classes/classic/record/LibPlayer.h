#pragma once
// Points of a drag packed into whole numbers.

#include "engine/base/Vec2.h"

struct LibPlayer {
    // Whole points from -8192 to 8191; fractions are cut off.
    static int compress(engine::Vec2 point);
    static engine::Vec2 decompress(int packed);
};
