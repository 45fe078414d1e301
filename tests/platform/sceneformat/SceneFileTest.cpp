/*
 * Checks the generated scene file messages against bytes put together by hand, and the layout
 * functions against small sums. Positions and sizes are stored with a corner and a unit for either
 * axis; the layout calls turn them into points within a parent counted from the bottom left. The
 * tests share no state.
 */
#include <gtest/gtest.h>

#include "sceneformat/Layout.h"
#include "sceneformat/SceneFile.pb.h"

using namespace LumoraInfo;
using namespace std::literals;

namespace {

// Field by field as other writers lay them out.
TEST(SceneFile, ReadsTheWireFormat) {
    // The literal is split where text follows an escape: C is a hex digit, so in one piece it
    // would be read as part of \x06. The s at the end covers the joined literal and keeps its zero
    // bytes.
    const std::string bytes =
        "\x12\x06"
        "CCNode"                                            // first string
        "\x20\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF\x01"      // no timeline starts
        "\x2A\x1C"                                          // the root:
        "\x2A\x15\x1A\x13"                                  // a property whose value
        "\x2A\x0A\x0D\x00\x00\x80\x3F\x15\x00\x00\x00\x40"  // first is a position
        "\x72\x05\x0D\x00\x00\x40\x40"                      // and then a point,
        "\xAA\x06\x02\x40\x00"s;                            // and a child
    ZubFile file;
    ASSERT_TRUE(file.ParseFromString(bytes));
    EXPECT_EQ(file.GetTypeName(), "LumoraInfo.ZubFile");
    EXPECT_EQ(file.stringcache(0), "CCNode");
    EXPECT_EQ(file.autoplaysequenceid(), -1);
    ASSERT_EQ(file.root().children_size(), 1);
    const Value& value = file.root().properties(0).value();
    EXPECT_EQ(value.attri_case(), Value::kVec2);
    EXPECT_EQ(value.vec2().x(), 3);
    EXPECT_EQ(value.position().x(), 0) << "the last member wins";
}

TEST(SceneFile, RefusesTextsThatAreNotUtf8AndKeepsUnknownFields) {
    EXPECT_FALSE(ZubFile().ParseFromString("\x12\x01\xFF"));
    // Five bytes are announced and three follow.
    EXPECT_FALSE(
        ZubFile().ParseFromString("\x12\x05"
                                  "cut"));
    const std::string unknown = "\xF8\x3F\x07";  // field 1023
    ZubFile file;
    ASSERT_TRUE(file.ParseFromString(unknown + "\x08\x02"s));
    // The known field is written first, so the unknown one moves from the front to the end with
    // its bytes unchanged.
    EXPECT_EQ(file.SerializeAsString(), "\x08\x02"s + unknown);
}

TEST(Layout, CountsFromCornersInEveryUnit) {
    using enum PositionReferenceCorner;
    const engine::Size parent(200, 100);
    const auto percent = PositionUnit::Percent;
    const auto points = PositionUnit::Points;
    const auto scaled = PositionUnit::ScaledPoints;
    EXPECT_EQ(absolutePosition({50, 25}, TopRight, percent, percent, parent), engine::Vec2(100, 75));
    // Plain points take the last factor alone, 50 × 2 = 100. Scaled points take both, so the 10 in
    // the next check becomes 10 × 3 × 2 = 60.
    EXPECT_EQ(absolutePosition({50, 25}, BottomLeft, points, points, parent, 3, 2), engine::Vec2(100, 50));
    EXPECT_EQ(absolutePosition({10, 25}, TopLeft, scaled, percent, parent, 3, 2), engine::Vec2(60, 75));
    EXPECT_EQ(absolutePosition({25, 25}, BottomRight, percent, PositionUnit(3), parent),
              engine::Vec2(150, 0));
    EXPECT_EQ(absoluteSize({20, 10}, SizeUnit::ContainerLessPoints, SizeUnit::Percent, {320, 480}, 1, 2),
              engine::Size(280, 48));
    // 320 − 20 × 3 × 2 = 200 for the width; a unit of 5 gives 0.
    EXPECT_EQ(absoluteSize({20, 10}, SizeUnit::ContainerLessScaledPoints, SizeUnit(5), {320, 480}, 3, 2),
              engine::Size(200, 0));
}

}  // namespace
