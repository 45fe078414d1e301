#pragma once
// The colour styles of the classic board.

#include <map>
#include <string>
#include <vector>

#include "engine/base/Color.h"

struct CStyle {
    using Colors = std::map<std::string, engine::Color4>;

    // A tile's number, "s" (about to clear), "g" (grey) or "back". What has no colour gets that of the back.
    engine::Color4 getColor(const std::string& name, int style) const;

    Colors baseColors;                          // of all styles
    std::vector<Colors> styleColors;            // go first
    std::vector<std::string> styleImageSuffix;  // behind the stem of a picture's name
    std::vector<std::string> styleButtonImages;

    CStyle();
};

extern const CStyle g_style;
