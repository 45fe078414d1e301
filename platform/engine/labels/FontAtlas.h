#pragma once
// The glyphs of one font at one size: where they stand in which texture, and how far apart.

#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

class Texture;

// All lengths in points.
struct Glyph {
    Texture* texture = nullptr;  // null for a blank, or before the glyph was drawn
    Rect texCoords;              // fractions of the texture, the upper edge first
    Vec2 offset;                 // from the pen on the baseline to the picture's lower left corner
    Size size;
    float advance = 0;
};

// A label holds its atlas, the atlas holds its textures.
class FontAtlas : public Ref {
public:
    // Size and advance are right at once; the picture may still be missing.
    virtual const Glyph& getGlyph(char32_t character) = 0;

    // The same with its picture in a texture. Needs the GL context.
    virtual const Glyph& getDrawnGlyph(char32_t character) = 0;

    virtual float getKerning(char32_t left, char32_t right) = 0;

    float getLineHeight() const { return lineHeight_; }
    float getAscent() const { return ascent_; }  // from the line's top to its baseline

protected:
    float lineHeight_ = 0;
    float ascent_ = 0;
};

}  // namespace engine
