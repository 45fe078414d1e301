#pragma once
// Keeps one atlas for each font and size, shared by all labels.

#include <string>

#include "engine/base/Vec2.h"

namespace engine {

class FontAtlas;

// The cache holds one reference to each atlas.
class FontAtlasCache {
public:
    // A text font: the file when one of that name is on the search paths, else the default font.
    static FontAtlas* getSystem(const std::string& fontName, float size);

    // Null when the file is missing or no font.
    static FontAtlas* getFile(const std::string& file, float size);
    static FontAtlas* getBitmap(const std::string& file, Vec2 imageOffset);

    // A bitmap font that some label has loaded, or null. Loads nothing.
    static FontAtlas* findBitmap(const std::string& file, Vec2 imageOffset = {});

    // True when nothing but the cache held the atlas; it is gone then.
    static bool release(FontAtlas* atlas);
};

}  // namespace engine
