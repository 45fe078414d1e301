/*
 * Compares written addresses with those sent: valid escapes stay, a lone % becomes %25, and a #
 * behind a query is escaped while the one in /a#b stays.
 */
#include "engine/net/WebAddress.h"

#include <gtest/gtest.h>

TEST(WebAddress, EscapesOnlyWhatMayNotStand) {
    const std::pair<std::string, std::string> cases[] = {
        {"https://a.b/c?d=[1]&e=%c3%BC;'()*+,~", "https://a.b/c?d=[1]&e=%c3%BC;'()*+,~"},
        {"/a?x=[\"ü\"]#b#c?#", "/a?x=[%22%C3%BC%22]%23b%23c?%23"},
        {"/a#b", "/a#b"},
        {"/ \"<>\\^{|}`\x7f\n", "/%20%22%3C%3E%5C%5E%7B%7C%7D%60%7F%0A"},
        {"/100%?%zz%4%41%", "/100%25?%25zz%254%41%25"},
        {std::string("/\0", 2), "/%00"},
    };
    for (const auto& [written, sent] : cases) EXPECT_EQ(engine::escapedAddress(written), sent);
}
