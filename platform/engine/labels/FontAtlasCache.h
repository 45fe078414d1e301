#pragma once
// Keeps one atlas for each font and size, shared by all labels.

#include <string>

#include "engine/base/Vec2.h"

namespace engine {

class FontAtlas;

// The cache holds one reference to each atlas. What cannot be loaded is null.
class FontAtlasCache {
public:
    // The font file of that name on the search paths; with `orDefault` the default font when there is none.
    // The size is in points.
    static FontAtlas* getText(const std::string& fontName, float size, bool orDefault);
    static FontAtlas* getBitmap(const std::string& file, Vec2 imageOffset = {});

    // A bitmap font that some label has loaded. Loads nothing.
    static FontAtlas* findBitmap(const std::string& file, Vec2 imageOffset = {});

    // Once the window has another scale, text fonts draw their glyphs anew, and the answer is another number:
    // who keeps glyphs takes them again. How a text is measured stays.
    static int followWindow();

    // True when nothing but the cache held the atlas; it is gone then.
    static bool release(FontAtlas* atlas);
};

}  // namespace engine
