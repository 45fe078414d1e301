#pragma once
// The same default font on every machine, so that texts look alike.

#include "platform/engine/drawing/Pictures.h"

inline const bool hasDefaultFont = [] {
    writePackageFile("fonts/default.ttf", readFile("/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"));
    return true;
}();
