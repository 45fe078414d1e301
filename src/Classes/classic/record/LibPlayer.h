#pragma once

#include "engine/base/Vec2.h"

// Packs the points of a drag into whole numbers.
struct LibPlayer {
    // Packs a point into one number. Coordinates go from -8192 to 8191, and their fractions are cut off.
    static int compress(engine::Vec2 point);
    static engine::Vec2 decompress(int packed);
};
