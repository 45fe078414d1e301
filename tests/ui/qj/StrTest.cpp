/*
 * Tests helpers that trim, split and replace texts, and that write numbers as groups of bits or as
 * digits of base 64. Most cases sit at the edges: empty texts and patterns, replacements that
 * contain the pattern, and numbers too large for their width.
 */
#include "ui/qj/str.h"

#include <gtest/gtest.h>

using namespace qj::str;
using Pieces = std::vector<std::string>;

TEST(Str, CutsTexts) {
    // Only spaces are cut, so the tab stays.
    EXPECT_EQ(trim("  \tx "), "\tx");
    EXPECT_EQ(lTrim("   "), "");
    EXPECT_EQ(rTrim(" x  "), " x");
    EXPECT_EQ(strSplit("a,b,,c", ','), Pieces({"a", "b", "", "c"}));
    // A separator at the start makes an empty piece, one at the end does not.
    EXPECT_EQ(strSplit(",a,", ','), Pieces({"", "a"}));
    EXPECT_EQ(strSplit("", ','), Pieces());
    EXPECT_EQ(lastPathComponent("a/b/c.png"), "c.png");
    EXPECT_EQ(lastPathComponent("a/"), "");
    EXPECT_EQ(lastPathComponent("a"), "a");
}

TEST(Str, ReplacesWhatStandsThere) {
    const auto replaced = [](std::string text, const std::string& pattern, const std::string& replacement) {
        return string_replace_all(text, pattern, replacement);
    };
    // Inserted text is not searched again, or this would never end.
    EXPECT_EQ(replaced("aaa", "a", "aa"), "aaaaaa");
    EXPECT_EQ(replaced("x1,200,300", ",", ""), "x1200300");
    EXPECT_EQ(replaced("aaa", "", "b"), "aaa");
    // All pairs are applied in one pass. One after another, the "1333" put in for "222" would be
    // changed again by the pair for "333".
    EXPECT_EQ(fillIn("222 in 111, 333 at best", {{"111", "2224"}, {"222", "1333"}, {"333", "2480"}}),
              "1333 in 2224, 2480 at best");
    EXPECT_EQ(fillIn("abc", {{"", "x"}, {"c", ""}}), "ab");
    EXPECT_EQ(str_regex_replace("Ab23c54##", {{"[0-9]{2}", "b"}}), "Abbcb##");
    // Here the pairs do run in turn: "Abbcb##", then "ABBcB##", then "abcB##". The pattern "(" is
    // not a valid expression and is skipped.
    EXPECT_EQ(str_regex_replace("Ab23c54##", {{"[0-9]{2}", "b"}, {"(", "?"}, {"b", "B"}, {"ABB", "ab"}}),
              "abcB##");
    std::string text = "aZ-ü";
    toUpper(text);
    EXPECT_EQ(text, "AZ-ü");
    toLower(text);
    EXPECT_EQ(text, "az-ü");
}

TEST(Str, GroupsBits) {
    EXPECT_EQ(binaryStr<int>(4, 8), "00000000 00000000 00000000 00000100");
    // 32 bits make six groups of 5 with 2 bits left, which join the last group.
    EXPECT_EQ(binaryStr<int>(-1, 5), "11111 11111 11111 11111 11111 1111111");
    for (const int group : {-1, 0, 17, 32}) EXPECT_EQ(binaryStr<int>(1, group), std::string(31, '0') + "1");
    EXPECT_TRUE(binaryStr<long>(50, 4).ends_with(" 0000 0011 0010"));
    // 64 bits in groups of 4 need 15 spaces, so this counts on a long of 64 bits.
    EXPECT_EQ(binaryStr<long>(50, 4).size(), 64u + 15);
}

TEST(Str, WritesNumbersInDigitsOfSixBits) {
    testing::internal::CaptureStdout();
    // 4095 = 63 * 64 + 63, the most that two digits hold. 4096 leaves 64 for the first digit; this
    // and -1 lie outside 0 to 63, and both are reported in the output checked below.
    const struct {
        int value, width;
        const char* digits;
    } cases[] = {{64, 2, "10"},
                 {4095, 2, "__"},
                 {4096, 2, ".0"},
                 {-1, 1, ","},
                 {5, 0, ""},
                 {2147483647, 6, "1_____"},
                 {5, 20, "00000000000000000005"}};
    for (const auto& [value, width, digits] : cases) EXPECT_EQ(to64Str(value, width), digits);
    EXPECT_EQ(testing::internal::GetCapturedStdout(),
              "============error======{num = 64}================error======{num = -1}====");
    EXPECT_EQ(to64Int("-_"), 4031);
    // "+" and "/" are read like "-" and "_": 62 * 64 + 63 = 4031.
    EXPECT_EQ(to64Int("+/"), 4031);
    EXPECT_EQ(to64Int(""), 0);
    EXPECT_EQ(to64Int("1_____"), 2147483647);
}
