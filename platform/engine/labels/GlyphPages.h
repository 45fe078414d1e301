#pragma once
// Packs glyph pictures into large textures that all text fonts share, so that labels of different fonts and
// sizes are drawn together.

#include <cstdint>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/drawing/Texture.h"

namespace engine {

class GlyphPages {
public:
    struct Place {
        RefPtr<Texture> texture;  // null when there is no room for a picture of that size
        int x = 0, y = 0;
    };

    // Rows of 4 bytes, premultiplied. A full page lives as long as some atlas holds it.
    static Place add(int width, int height, const std::vector<uint8_t>& pixels);
};

}  // namespace engine
