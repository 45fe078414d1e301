/*
 * Checks how a value of one kind reads as another, with fallbacks instead of errors.
 */
#include "engine/base/Value.h"

#include <gtest/gtest.h>

using engine::Value;

TEST(Value, ReadingAsAnotherKindConverts) {
    // Bytes keep the low eight bits: 300 - 256 = 44.
    EXPECT_EQ(Value::byte(300).asInt(), 44);
    EXPECT_EQ(Value(300).asByte(), 44);
    EXPECT_EQ(Value("12.9 points").asInt(), 12);
    EXPECT_EQ(Value("none").asFloat(), 0);
    EXPECT_EQ(Value(-1.9f).asInt(), -1);
    EXPECT_EQ(Value(0.1f).asString(), "0.1");
    EXPECT_EQ(Value(3.0f).asString(), "3");
    EXPECT_EQ(Value(true).asString(), "true");
    EXPECT_FALSE(Value("false").asBool());
    // Only certain texts count as false; "no" isn't one of them.
    EXPECT_TRUE(Value("no").asBool());
    EXPECT_EQ(Value(engine::ValueVector{Value(1)}).asInt(), 0);
    EXPECT_TRUE(engine::valueAt(Value(1).asValueMap(), "missing").isNull());
}
