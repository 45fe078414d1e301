/*
 * Checks how text is broken into lines and how UTF-8 is decoded, without a real font. PlainFont
 * makes every character 10 wide, so the limits in the table can be counted by hand, and broken()
 * joins the lines into one string for comparison.
 */
#include "engine/labels/TextLines.h"

#include <gtest/gtest.h>

#include "engine/labels/FontAtlas.h"
#include "engine/labels/Utf8.h"

using namespace engine;

namespace {

// Every character is 10 wide, and "AV" stands 4 closer.
struct PlainFont : FontAtlas {
    float getAdvance(char32_t) override { return 10; }
    float getKerning(char32_t left, char32_t right) override { return left == 'A' && right == 'V' ? -4 : 0; }
    const Glyph& getGlyph(char32_t) override {
        static const Glyph none;
        return none;
    }
};

// The lines, each followed by "|".
std::string broken(const std::string& text, float limit) {
    PlainFont font;
    std::string result;
    for (const TextLine& line : breakLines(decodeUtf8(text), font, limit))
        result += encodeUtf8(line.text) + "|";
    return result;
}

}  // namespace

TEST(TextLines, BreakWhereReadersExpectIt) {
    struct Case {
        const char* text;
        float limit;
        const char* lines;
    };
    // A limit of 0 means none. "one two" takes 7 * 10 = 70 and just fits into 70. Spaces at a
    // break go away, while those at the end of the text stay. With a limit of 3 no character fits,
    // yet a line holds at least one.
    for (const Case& c : {
             Case{"", 50, ""},
             Case{"one two", 0, "one two|"},
             Case{"one\n\ntwo\n", 0, "one||two||"},
             Case{"one two", 50, "one|two|"},
             Case{"one two", 70, "one two|"},
             Case{"one    two  ", 50, "one|two  |"},
             Case{"unbreakable", 40, "unbr|eaka|ble|"},
             Case{"a unbreakable", 40, "a|unbr|eaka|ble|"},
             Case{"点击关闭按钮", 40, "点击关闭|按钮|"},
             Case{"点击ab", 30, "点|击ab|"},
             Case{"wide", 3, "w|i|d|e|"},
             Case{"a\tb\r\nc", 0, "a b |c|"},
         }) {
        EXPECT_EQ(broken(c.text, c.limit), c.lines) << c.text << " in " << c.limit;
    }
}

TEST(TextLines, AWidthCountsKerning) {
    PlainFont font;
    // Three times 10, less the 4 by which AV stands closer. A limit of just that width breaks
    // nothing.
    EXPECT_EQ(breakLines(U"AVA", font, 0)[0].width, 26);
    EXPECT_EQ(breakLines(U"AVA", font, 26).size(), 1u);
}

TEST(Utf8, EveryMalformedByteBecomesOneSign) {
    struct Case {
        const char* bytes;
        std::u32string characters;
    };
    // Decoding goes on one byte after a bad one, so the three bytes of half a pair give three
    // signs.
    for (const Case& c : {
             Case{"a\u00e9\u4e2d\U0001F600", U"a\u00e9\u4e2d\U0001F600"}, Case{"a\xFFz", U"a\uFFFDz"},
             Case{"\xE4\xB8", U"\uFFFD\uFFFD"},            // cut off
             Case{"\xC0\x80", U"\uFFFD\uFFFD"},            // longer than needed
             Case{"\xED\xA0\x80", U"\uFFFD\uFFFD\uFFFD"},  // half of a pair
         }) {
        EXPECT_EQ(decodeUtf8(c.bytes), c.characters);
    }
    const std::string text = "x\u00e9\u4e2d\U0001F600";
    EXPECT_EQ(encodeUtf8(decodeUtf8(text)), text);
}
