#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/Color.h"

// The colour styles of the classic board.
struct CStyle {
    using Colors = std::map<std::string, engine::Color4>;

    // Returns the colour with this name: a tile's number, "s" (for tiles that the shape in the hand would
    // clear), "g" (grey) or "back". A name without a colour gets that of "back".
    engine::Color4 getColor(const std::string& name, int style) const;

    Colors baseColors;  // colours that all styles share
    // The colours of each style; they take precedence over `baseColors`.
    std::vector<Colors> styleColors;
    // For each style, the suffix in the names of its pictures.
    std::vector<std::string> styleImageSuffix;
    std::vector<std::string> styleButtonImages;  // for each style, the picture of its button

    CStyle();
};

extern const CStyle g_style;
