#pragma once
// The glyphs of one font at one size: where they stand in which texture, and how far apart.

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/drawing/Texture.h"

namespace engine {

// Lengths are units of the atlas's size, but the region counts texels: pictures may be finer than their font
// is measured.
struct Glyph {
    RefPtr<Texture> texture;  // null for a blank
    Rect region;              // in the texture, counted from its top left
    Rect place;               // of the picture, counted from the pen on the baseline
    float advance = 0;
};

// A label holds its atlas, the atlas holds its textures.
class FontAtlas : public Ref {
public:
    virtual float getAdvance(char32_t character) = 0;
    virtual float getKerning(char32_t left, char32_t right) = 0;

    // Draws the picture into a texture when it is asked for the first time, so it needs the GL context.
    virtual const Glyph& getGlyph(char32_t character) = 0;

    float getSize() const { return size_; }
    float getLineHeight() const { return lineHeight_; }
    float getAscent() const { return ascent_; }  // from the line's top to its baseline

protected:
    float size_ = 0;
    float lineHeight_ = 0;
    float ascent_ = 0;
};

}  // namespace engine
