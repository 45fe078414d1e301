#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/drawing/Texture.h"

namespace engine {

// The picture of a character and its measures. `place` and `advance` are measured at the font size of the
// atlas. The picture may be larger or smaller than that, so `region` is in texels.
struct Glyph {
    RefPtr<Texture> texture;  // holds the picture; null when there is nothing to draw
    Rect region;              // where the picture lies in the texture, from the top left
    Rect place;               // where the picture lies, relative to the character's start on the baseline
    float advance = 0;
};

// The glyphs of one font at one size: where their pictures lie in textures, and how they are placed in a
// text. Labels retain their atlas, and the atlas retains its textures.
class FontAtlas : public Ref {
public:
    virtual float getAdvance(char32_t character) = 0;
    virtual float getKerning(char32_t left, char32_t right) = 0;

    // Returns the glyph of a character. The function needs the GL context, because it may draw the glyph into
    // a texture.
    virtual const Glyph& getGlyph(char32_t character) = 0;

    float getSize() const { return size_; }
    float getLineHeight() const { return lineHeight_; }
    float getAscent() const { return ascent_; }  // the distance from a line's top to its baseline

protected:
    float size_ = 0;
    float lineHeight_ = 0;
    float ascent_ = 0;
};

}  // namespace engine
