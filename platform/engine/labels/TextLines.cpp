/*
 * Cuts a text into lines, first at each "\n", then each paragraph at the width limit. A paragraph
 * gives up one line after another from its front until the rest fits. All widths are sums of the
 * kerning and advances that the atlas reports, so the lines hold only for the font they were
 * measured with.
 */
#include "engine/labels/TextLines.h"

#include <algorithm>

#include "engine/labels/FontAtlas.h"

namespace engine {

namespace {

bool isBlank(char32_t c) {
    return c == ' ' || c == 0x3000;
}

// Returns true for Chinese and Japanese characters and for the full-width punctuation and letters among them.
bool isChinese(char32_t c) {
    return (c >= 0x2E80 && c <= 0x9FFF) || (c >= 0xF900 && c <= 0xFAFF) || (c >= 0xFE30 && c <= 0xFE4F) ||
           (c >= 0xFF00 && c <= 0xFFEF) || (c >= 0x20000 && c <= 0x3FFFF);
}

bool mayBreakBetween(char32_t left, char32_t right) {
    return !isBlank(right) && (isBlank(left) || (isChinese(left) && isChinese(right)));
}

// The kerning belongs to the right character of a pair, so the first character of a line has none.
float step(FontAtlas& atlas, std::u32string_view text, size_t index) {
    const float kerning = index > 0 ? atlas.getKerning(text[index - 1], text[index]) : 0;
    return kerning + atlas.getAdvance(text[index]);
}

// Returns how many characters at the start of the text fit on one line.
size_t lineLength(FontAtlas& atlas, std::u32string_view text, float limit) {
    float width = 0;
    size_t lastBreak = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        if (i > 0 && mayBreakBetween(text[i - 1], text[i])) lastBreak = i;
        width += step(atlas, text, i);
        // The small tolerance absorbs rounding errors in the sum. A blank may stick out, and the
        // first character is accepted at any width, so the result is never 0 for a text with
        // characters and the loop in `addParagraph` ends. With a limit of 30 and advances of 10
        // without kerning, "ab cd" overflows at "c" and gives 3.
        if (width > limit + 0.01f && i > 0 && !isBlank(text[i])) return lastBreak > 0 ? lastBreak : i;
    }
    return text.size();
}

void addParagraph(std::vector<TextLine>& lines, FontAtlas& atlas, std::u32string_view text, size_t begin,
                  float limit) {
    const auto addLine = [&](std::u32string_view line) {
        lines.push_back({std::u32string(line), begin, measureText(atlas, line)});
    };
    while (limit > 0) {
        const size_t length = lineLength(atlas, text, limit);
        if (length == text.size()) break;
        size_t end = length;
        while (end > 0 && isBlank(text[end - 1])) --end;
        addLine(text.substr(0, end));
        // The dropped blanks are skipped too, so `begin` remains an index into the whole text.
        text.remove_prefix(length);
        begin += length;
    }
    addLine(text);
}

}  // namespace

std::vector<TextLine> breakLines(std::u32string text, FontAtlas& atlas, float limit) {
    std::vector<TextLine> lines;
    if (text.empty()) return lines;
    // Fonts have no picture for these characters and would show boxes.
    std::replace_if(
        text.begin(), text.end(), [](char32_t c) { return c < ' ' && c != '\n'; }, U' ');
    // Control characters were replaced one for one, which keeps indices valid. A "\n" at the end
    // yields a last, empty line.
    size_t begin = 0;
    for (size_t end; (end = text.find(U'\n', begin)) != text.npos; begin = end + 1)
        addParagraph(lines, atlas, std::u32string_view(text).substr(begin, end - begin), begin, limit);
    addParagraph(lines, atlas, std::u32string_view(text).substr(begin), begin, limit);
    return lines;
}

float measureText(FontAtlas& atlas, std::u32string_view text) {
    float width = 0;
    for (size_t i = 0; i < text.size(); ++i) width += step(atlas, text, i);
    return width;
}

}  // namespace engine
