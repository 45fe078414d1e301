#include "storage/UrlEncodeHelper.h"

#include <gtest/gtest.h>

TEST(UrlEncodeHelper, EncodesAndDecodes) {
    const std::pair<std::string, std::string> cases[] = {
        {"a b&c", "a+b%26c"},
        {"~._-", "~._-"},
        {"\xe4", "%E4"},
        {"+", "%2B"},
        {"{\"ü\": 1}", "%7B%22%C3%BC%22%3A+1%7D"},
        {"", ""},
        {std::string("\0/", 2), "%00%2F"},
    };
    for (const auto& [text, encoded] : cases) {
        EXPECT_EQ(UrlEncodeHelper::url_encode(text), encoded);
        EXPECT_EQ(UrlEncodeHelper::url_decode(encoded), text);
    }
    EXPECT_EQ(UrlEncodeHelper::url_decode("%e4%4"), "\xe4%4");
    EXPECT_EQ(UrlEncodeHelper::url_decode("a%"), "a%");
}
