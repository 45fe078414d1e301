#pragma once
// Breaks a text into the lines of a label.

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class FontAtlas;

struct TextLine {
    std::u32string text;
    size_t begin = 0;  // in the whole text
    float width = 0;   // in units of the atlas's size
};

// A line wider than the limit, when that is above 0, is broken at blanks and between two Chinese characters,
// and inside a word that alone is too wide. Blanks at a break are dropped.
std::vector<TextLine> breakLines(const std::u32string& text, FontAtlas& atlas, float limit);

// Of characters side by side, in units of the atlas's size.
float measureText(FontAtlas& atlas, std::u32string_view text);

}  // namespace engine
