#pragma once

#include "platform/engine/drawing/Pictures.h"

// Gives every machine the same default font, so that texts look alike.
inline const bool hasDefaultFont = [] {
    writePackageFile("fonts/default.ttf", readFile("/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"));
    return true;
}();
