#pragma once
// A scalable font at one size, with other fonts behind it for the glyphs it lacks.

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/labels/FontAtlas.h"

typedef struct _TTF_Font TTF_Font;

namespace engine {

class TextFontAtlas : public FontAtlas {
public:
    // Whole pixels. An empty name stands for the default font.
    static TextFontAtlas* create(const std::string& file, int size) {
        return createObject<TextFontAtlas>(file, size);
    }
    ~TextFontAtlas() override;
    bool init(const std::string& file, int size);

    float getAdvance(char32_t character) override;
    float getKerning(char32_t left, char32_t right) override;
    const Glyph& getGlyph(char32_t character) override;

private:
    struct Entry {
        TTF_Font* font = nullptr;
        bool drawn = false;
        Glyph glyph;
    };
    Entry& entry(char32_t character);
    TTF_Font* fontFor(char32_t character);
    bool openNextFont();
    void drawGlyph(char32_t character, Entry& entry);

    std::vector<TTF_Font*> fonts_;
    size_t nextDefault_ = 0;  // the first default font that has not been tried
    std::unordered_map<char32_t, Entry> entries_;
};

}  // namespace engine
