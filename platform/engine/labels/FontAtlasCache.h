#pragma once

#include <string>

#include "engine/base/Vec2.h"

namespace engine {

class FontAtlas;

// Loads fonts and keeps one atlas for each font and size, shared by all labels. The functions return null for
// a font that cannot be loaded.
class FontAtlasCache {
public:
    // Returns the atlas of a font file, which is looked for on the search paths. If the file cannot be loaded
    // and `orDefault` is true, returns the atlas of the default font. `size` is in points; the atlas has the
    // nearest whole size.
    static FontAtlas* getText(const std::string& fontName, float size, bool orDefault);
    static FontAtlas* getBitmap(const std::string& file, Vec2 imageOffset = {});

    // Returns the atlas of a bitmap font that was loaded before, or null. Loads nothing.
    static FontAtlas* findBitmap(const std::string& file, Vec2 imageOffset = {});

    // Adapts text fonts to the present scale of the window. Returns a number that changes whenever the scale
    // does. Callers that keep glyphs must then get them again, because the glyphs are drawn anew. The
    // measures of texts stay the same.
    static int followWindow();

    // Removes the atlas from the cache if nobody else uses it. Returns whether it was removed.
    static bool release(FontAtlas* atlas);
};

}  // namespace engine
