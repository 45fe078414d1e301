#pragma once
// A scalable font at one size, with other fonts behind it for the glyphs it lacks.

#include <SDL_ttf.h>

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/drawing/GLOwner.h"
#include "engine/labels/FontAtlas.h"

namespace engine {

// Measured at its own size, so that a text takes up the same room on every window, and drawn at the size that
// it has in the window's pixels, so that it is sharp there.
class TextFontAtlas : public FontAtlas, private GLOwner {
public:
    // An empty name stands for the default font. The density is that of the pictures: texels a unit of size.
    static TextFontAtlas* create(const std::string& file, int size, float density) {
        return createObject<TextFontAtlas>(file, size, density);
    }
    ~TextFontAtlas() override;
    bool init(const std::string& file, int size, float density);

    // Lets all pictures go. They are drawn again when they are asked for.
    void setDensity(float density);

    static constexpr int largestDrawnSize = 320;  // a glyph always fits into a page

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
    size_t nextDefault_ = 0;  // the first default font that has not been tried
    std::unordered_map<char32_t, Entry> entries_;
};

}  // namespace engine
