#pragma once

#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/labels/FontAtlas.h"

namespace engine {

// A font of ready-made pictures. Each line of its text file has a tag and then `key=value` fields:
//   info size                      the size that the font was made for
//   common lineHeight base         base: from a line's top to its baseline
//   page id file                   a picture beside the font file
//   char id x y width height xoffset yoffset xadvance page
//   kerning first second amount
// Other tags and fields are ignored.
class BitmapFontAtlas : public FontAtlas {
public:
    // Reads a font file. Returns null when the file is missing or describes no font. The font's picture may
    // be part of a larger picture: `imageOffset` is the place where it begins there, in pixels.
    static BitmapFontAtlas* create(const std::string& file, Vec2 imageOffset) {
        return createObject<BitmapFontAtlas>(file, imageOffset);
    }
    bool init(const std::string& file, Vec2 imageOffset);

    float getAdvance(char32_t character) override { return getGlyph(character).advance; }
    float getKerning(char32_t left, char32_t right) override;

    // Returns the glyph of a character. If the font lacks the character, returns an empty glyph.
    const Glyph& getGlyph(char32_t character) override;

private:
    std::unordered_map<char32_t, Glyph> glyphs_;
    std::unordered_map<uint64_t, float> kernings_;
};

}  // namespace engine
