#pragma once

#include <SDL_ttf.h>

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/drawing/GLOwner.h"
#include "engine/labels/FontAtlas.h"

namespace engine {

// A scalable font at one size. Texts are measured at that size, so that they take up the same room in every
// window. Glyphs are drawn as large as they appear in the window's pixels, so that they are sharp. Glyphs
// that the font lacks are taken from other fonts.
class TextFontAtlas : public FontAtlas, private GLOwner {
public:
    // Loads a font; returns null when that fails. An empty `file` means the default font. `density` tells how
    // many texels the picture of a glyph has for each unit of `size`.
    static TextFontAtlas* create(const std::string& file, int size, float density) {
        return createObject<TextFontAtlas>(file, size, density);
    }
    ~TextFontAtlas() override;
    bool init(const std::string& file, int size, float density);

    // Sets how many texels the picture of a glyph has for each unit of the font size. Each picture is drawn
    // again when it is next needed.
    void setDensity(float density);

    static constexpr int largestDrawnSize = 320;  // in pixels; larger glyphs may not fit into a texture

    float getAdvance(char32_t character) override;
    float getKerning(char32_t left, char32_t right) override;
    const Glyph& getGlyph(char32_t character) override;

private:
    struct Font {
        TTF_Font* measured;
        TTF_Font* drawn;
    };
    struct Entry {
        Font font;
        bool drawn = false;
        Glyph glyph;
    };
    Entry& entry(char32_t character);
    const Font& fontFor(char32_t character);
    bool openFont(const std::string& name);
    bool openNextFont();
    void drawGlyph(char32_t character, Entry& entry);
    void restore(const GLMaker& make) override;

    int drawnSize_ = 0;
    float density_ = 1;
    std::vector<Font> fonts_;
    size_t nextDefault_ = 0;  // index of the first default font that has not been tried
    std::unordered_map<char32_t, Entry> entries_;
};

}  // namespace engine
