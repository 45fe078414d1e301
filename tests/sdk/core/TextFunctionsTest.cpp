/*
 * Pins down the edge cases of the text helpers: formatting, replacing, splitting, reading numbers,
 * small files and version checks. The tests are independent of one another; only the time test
 * sets a clock, and only the file test touches the disk and removes what it wrote.
 */
#include "sdk/core/TextFunctions.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>

#include "SetClock.h"
#include "engine/files/FileUtils.h"

using Texts = std::vector<std::string>;

TEST(TextFunctions, Format) {
    EXPECT_EQ(GTFormat("%d %s", 7, "a"), "7 a");
    // The result is cut at 102399 characters, one less than the argument has.
    EXPECT_EQ(GTFormat("%s", std::string(102400, 'x').c_str()), std::string(102399, 'x'));
    EXPECT_EQ(int2String(-7) + long2String(5000000000), "-75000000000");
}

TEST(TextFunctions, Replace) {
    EXPECT_EQ(GTReplace("abab", "ab", "X"), "XX");
    EXPECT_EQ(GTReplace("1*2*3", "*", ""), "123");
    // Replaced text is not searched again: the first "aa" becomes "a", and the last "a" stays,
    // which makes "aa".
    EXPECT_EQ(replaceString("aaa", "aa", "a"), "aa");
    EXPECT_EQ(GTReplace("abc", "x", "y"), "abc");
    // Deleting does search again: "aabb" becomes "ab", which then goes as well.
    EXPECT_EQ(deleteSubString("aabb", "ab"), "");
    // An empty search text leaves the text as it is.
    EXPECT_EQ(GTReplace("abc", "", "y") + deleteSubString("abc", ""), "abcabc");
}

TEST(TextFunctions, Split) {
    const struct {
        const char* text;
        const char* delimiters;
        Texts pieces;
    } cases[] = {{"a,,b", ",", {"a", "", "b"}},
                 {"a,", ",", {"a", ""}},
                 {"", ",", {""}},
                 {"1|2,3", "|,", {"1", "2", "3"}},
                 {"a,b", "", {"a,b"}}};
    for (const auto& test : cases) {
        EXPECT_EQ(split1(test.text, test.delimiters), test.pieces) << test.text;
        // rt_split adds to the vector that it is given and must not clear it.
        Texts pieces = {"kept"};
        rt_split(test.text, test.delimiters, pieces);
        EXPECT_EQ(pieces.size(), test.pieces.size() + 1);
        EXPECT_EQ(pieces[0], "kept");
    }
}

TEST(TextFunctions, ReadNumbersAndTime) {
    EXPECT_EQ(string2Int("12abc"), 12);
    EXPECT_EQ(string2Int("abc"), 0);
    EXPECT_EQ(string2Float("2.5"), 2.5f);
    EXPECT_EQ(string2Float("inf"), 0);
    // Beyond the range of a float, which ends near 3.4e38, so it reads as 0 just like "inf".
    EXPECT_EQ(string2Float("1e39"), 0);
    const SetClock clock(1700000000.9);
    EXPECT_EQ(getTime(), 1700000000);
}

TEST(TextFunctions, ReplaceAndReadFiles) {
    const std::string path = engine::FileUtils::getInstance()->baseWritablePath() + "text_functions.txt";
    write_string_to_file_append(path, "older and longer");
    // Replaces the earlier text in spite of the function's name. The file gets one byte more than
    // the four given, and reading drops the line feed but keeps the "\r".
    write_string_to_file_append(path, "a\nb\r");
    EXPECT_EQ(std::filesystem::file_size(path), 5u);
    EXPECT_EQ(readFileWithPath(path), "ab\r");
    std::remove(path.c_str());
    EXPECT_EQ(readFileWithPath(path), "");
}

TEST(TextFunctions, ComparesVersions) {
    const struct {
        // Parts compare as numbers, so 9 is below 10. Parts that one side lacks don't count:
        // "10.0" is enough for "10.0.1", and so is an empty version.
        const char* version;
        const char* minimum;
        bool isEnough;
    } cases[] = {{"10.0.0", "10.0.0", true},   {"9.9.9", "10.0.0", false}, {"10.1", "10.0.0", true},
                 {"10.0.0.1", "10.0.0", true}, {"10.0", "10.0.1", true},   {"", "10.0.0", true},
                 {"10.0.0", "10.0.1", false}};
    for (const auto& [version, minimum, isEnough] : cases) {
        EXPECT_EQ(compareWithMinVersion(version, minimum), isEnough) << version;
    }
}
