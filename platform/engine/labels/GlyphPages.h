#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/drawing/Texture.h"

namespace engine {

// Packs glyph pictures into large textures that all text fonts share, so that labels of different fonts and
// sizes are drawn together.
class GlyphPages {
public:
    struct Place {
        RefPtr<Texture> texture;  // holds the picture; null if there is no place for it
        int x = 0, y = 0;
    };

    // Copies a picture to a free place in one of the textures. `pixels` has 4 premultiplied bytes for each
    // pixel, row by row. A texture that is full lives only as long as an atlas uses it.
    static Place add(int width, int height, const std::vector<uint8_t>& pixels);
};

}  // namespace engine
