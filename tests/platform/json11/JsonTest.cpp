/*
 * Pins down how JSON text is read and written, by comparing exact texts, numbers and fallback
 * values. Most inputs go through parsed(), which also demands that no error is reported, and
 * dump() turns values back into text. Refused inputs call Json::parse directly, since there an
 * error is what counts.
 */
#include <gtest/gtest.h>

#include <list>
#include <set>
#include <unordered_map>

#include "json11/json11.hpp"

using json11::Json;

namespace {

// The error starts out filled, so a successful parse has to clear it to pass.
Json parsed(const std::string& text) {
    std::string error = "left over";
    Json value = Json::parse(text, error);
    EXPECT_EQ(error, "") << text;
    return value;
}

}  // namespace

TEST(Json, WritesOneExactTextForm) {
    // Numbers carry up to 17 significant digits, enough to restore a double: 4.99 becomes
    // 4.9900000000000002. Keys come out sorted, "a" before "b". The explicit length 19 keeps the
    // text from ending at its zero byte.
    const std::pair<Json, std::string> cases[] = {
        {parsed(R"({"b":4.99,"a":[1,2.0,"ü/\u0001"]})"),
         "{\"a\": [1, 2, \"ü/\\u0001\"], \"b\": 4.9900000000000002}"},
        {double(4.99f), "4.9899997711181641"},
        {3.0, "3"},
        {0.1, "0.10000000000000001"},
        {1e21, "1e+21"},
        {1.0 / 0.0, "null"},
        {-2147483647 - 1, "-2147483648"},
        {std::string("\"\\\b\f\n\r\t\x1f\x7f\0/\xe2\x80\xa8\xe2\x80\xa9\xe2\x80", 19),
         "\"\\\"\\\\\\b\\f\\n\\r\\t\\u001f\x7f\\u0000/\\u2028\\u2029\xe2\x80\""},
        {Json::array{Json::array{}, Json::object{}, nullptr, true}, "[[], {}, null, true]"},
    };
    for (const auto& [value, text] : cases) EXPECT_EQ(value.dump(), text);
}

TEST(Json, ReadsStrictly) {
    const std::string nested200 = std::string(200, '[') + std::string(200, ']');
    EXPECT_EQ(parsed(nested200).dump(), nested200);
    // The last text nests 201 deep, one more than the 200 accepted above.
    for (const std::string& text :
         {std::string(), std::string("[1,]"), std::string("{\"a\":1,}"), std::string("// note\n1"),
          std::string("1 2"), std::string("1\0", 2), std::string("01"), std::string("nul"),
          std::string("\"a\nb\""), std::string("1e999"), std::string(R"("\ud800")"),
          std::string(R"("\ud83d\ud83d")"), std::string(R"("\\\udE00")"), '[' + nested200 + ']'}) {
        std::string error;
        EXPECT_TRUE(Json::parse(text, error).is_null());
        EXPECT_NE(error, "") << text;
    }
}

TEST(Json, ReadsEveryBitOfNumbersAndTexts) {
    EXPECT_EQ(parsed("5708990770823839524233143877797980545530986496.0").number_value(), 0x1p152);
    // 2^53 + 1 lies halfway between two doubles and goes to the even one, 2^53.
    EXPECT_EQ(parsed(" 9007199254740993 ").number_value(), 9007199254740992.0);
    // Too small a number becomes 0, while 1e999 is refused above.
    EXPECT_EQ(parsed("[4e-324,1e-999]").dump(), "[4.9406564584124654e-324, 0]");
    // An escaped backslash before "ud83d" begins no surrogate pair: 6 plain bytes, 4 for the
    // emoji, a zero byte and "x" make 12.
    EXPECT_EQ(parsed(R"("\\ud83d\ud83d\ude00\u0000x")").string_value(), std::string("\\ud83d😀\0x", 12));
    EXPECT_EQ(parsed("\"\xff\xe4\xbd\"").string_value(), "\xff\xe4\xbd");
    // Of two equal keys the later one counts.
    EXPECT_EQ(parsed(R"({"a":1,"a":{"b":2}})")["a"]["b"].int_value(), 2);
}

TEST(Json, ReadsOtherTypesAsEmpty) {
    const Json text = "12";
    EXPECT_EQ(text.int_value(), 0);
    EXPECT_EQ(text.array_items().size() + text.object_items().size(), 0u);
    EXPECT_TRUE(text["a"]["b"][3].is_null());
    EXPECT_EQ(Json(1).string_value(), "");
    EXPECT_FALSE(Json(1).bool_value());
    EXPECT_EQ(Json(-1.9).int_value(), -1);
    EXPECT_EQ(Json(1e12).int_value(), 2147483647);
}

TEST(Json, IsMadeFromContainersAndComparesByContent) {
    struct Point {
        Json to_json() const { return Json::array{1, 2}; }
    };
    EXPECT_EQ(Json(std::unordered_map<std::string, std::list<int>>{{"a", {1, 2}}}),
              Json(Json::object{{"a", Point()}}));
    EXPECT_EQ(Json(std::set<std::string_view>{"b", "a"}), Json(Json::array{"a", "b"}));
    EXPECT_EQ(Json(1), Json(1.0));
    EXPECT_NE(Json(1), Json(true));
    // A pointer would otherwise turn silently into a bool.
    EXPECT_FALSE((std::is_constructible_v<Json, int*>));
}
