#pragma once
// Breaks a text into the lines of a label.

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class FontAtlas;

struct TextLine {
    std::u32string text;
    size_t begin = 0;  // index of the line's first character in the whole text
    float width = 0;   // in units of the atlas's size
};

// Breaks a text into lines that are not wider than `limit`, in units of the atlas's size; 0 means no limit.
// Lines are broken at blanks and between two Chinese characters, and inside a word only when it is too wide
// by itself. Blanks at a break are dropped.
std::vector<TextLine> breakLines(const std::u32string& text, FontAtlas& atlas, float limit);

// Returns the width of a text on one line, in units of the atlas's size.
float measureText(FontAtlas& atlas, std::u32string_view text);

}  // namespace engine
