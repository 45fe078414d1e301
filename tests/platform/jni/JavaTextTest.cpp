/*
 * Holds the two conversions between UTF-8 and UTF-16 against literal pairs: well-formed text must
 * survive both ways, malformed text must turn into U+FFFD.
 */
#include "jni/JavaText.h"

#include <gtest/gtest.h>

using namespace std::literals;

TEST(JavaText, KeepsWellFormedTexts) {
    // The second text holds a zero character, which the s suffix keeps in the string; the third
    // sits on the edges between the one-, two- and three-byte forms.
    const std::pair<std::string, std::u16string> cases[] = {
        {"", u""},
        {"a\0b"s, u"a\0b"s},
        {"\x7f\u0080\u07ff\u0800\uffff", u"\x7f\u0080\u07ff\u0800\uffff"},
        {"广告 😀\U0010ffff", u"广告 😀\U0010ffff"},
    };
    for (const auto& [utf8, utf16] : cases) {
        EXPECT_EQ(engine::utf16FromUtf8(utf8), utf16) << utf8;
        EXPECT_EQ(engine::utf8FromUtf16(utf16), utf8) << utf8;
    }
}

TEST(JavaText, ReplacesEachMalformedByte) {
    const std::pair<std::string, std::u16string> cases[] = {
        {"a\xe5\xb9", u"a\ufffd\ufffd"},                    // cut inside a letter
        {"\xe5z", u"\ufffdz"},                              // the next letter is not swallowed
        {"\x80\xff", u"\ufffd\ufffd"},                      // no first bytes
        {"\xc0\x80\xc1\xbf", u"\ufffd\ufffd\ufffd\ufffd"},  // over-long
        {"\xe0\x9f\xbf", u"\ufffd\ufffd\ufffd"},
        {"\xf0\x8f\xbf\xbf", u"\ufffd\ufffd\ufffd\ufffd"},
        {"\xed\xa0\xbd", u"\ufffd\ufffd\ufffd"},            // a surrogate
        {"\xf4\x90\x80\x80", u"\ufffd\ufffd\ufffd\ufffd"},  // past the last code
    };
    for (const auto& [utf8, utf16] : cases) EXPECT_EQ(engine::utf16FromUtf8(utf8), utf16) << utf8;
}

TEST(JavaText, ReplacesLoneSurrogates) {
    EXPECT_EQ(engine::utf8FromUtf16(u"\xd83d"), "\ufffd");
    EXPECT_EQ(engine::utf8FromUtf16(u"\xde00\xd83dz"), "\ufffd\ufffdz");
    // The first \xd83d has no partner and is replaced; the second forms a pair with \xde00 and
    // gives U+1F600.
    EXPECT_EQ(engine::utf8FromUtf16(u"\xd83d\xd83d\xde00"), "\ufffd😀");
}
