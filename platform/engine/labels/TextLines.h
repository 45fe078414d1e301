#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class FontAtlas;

struct TextLine {
    std::u32string text;
    size_t begin = 0;  // index of the line's first character in the whole text
    float width = 0;   // the line's width, measured at the font size of the atlas
};

// Breaks a text into lines that are at most `limit` wide, measured at the font size of the atlas; 0 means no
// limit. A line ends at "\n", at a blank or between two Chinese characters. A word is broken only when it is
// too wide for a whole line. Blanks at the end of a broken line are dropped. Tabs and other control
// characters become blanks.
std::vector<TextLine> breakLines(std::u32string text, FontAtlas& atlas, float limit);

// Returns how wide a text is on a single line, measured at the font size of the atlas.
float measureText(FontAtlas& atlas, std::u32string_view text);

}  // namespace engine
