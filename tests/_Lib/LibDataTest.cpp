/*
 * Saves values under one name and reads them back through a second object, once by way of the user
 * store and once by way of a file. Also checks what the getters give for keys that are missing or
 * hold a value of another kind.
 */
#include "_Lib/LibData.h"

#include <gtest/gtest.h>

#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"

namespace {

LibData stored(bool asFile) {
    LibData data;
    data.setup("LibDataTest", asFile);
    return data;
}

}  // namespace

TEST(LibData, ValuesComeBackFromTheStoreAndFromAFile) {
    for (const bool asFile : {false, true}) {
        LibData data = stored(asFile);
        // A number as key is the same as its text, so "10" finds it below.
        data.setInt(10, 4);
        data.setStr("text", "\"5\"");
        data.setBool("flag", true);
        data.setIntSet("set", {3, 1, 2});
        data.setJson("json", json11::Json::object{{"a", 1}});
        data.trigger("count", 1);
        // Trigger adds to what is there: 1 + 2 = 3.
        data.trigger("count", 2);
        data.setInt("gone", 1);
        data.erase("gone");
        EXPECT_TRUE(data.saveData());

        LibData next = stored(asFile);
        EXPECT_EQ(next.loadData(), "");
        EXPECT_EQ(next.getInt("10", 0), 4);
        EXPECT_EQ(next.getStr("text", ""), "\"5\"");
        EXPECT_TRUE(next.getBool("flag", false));
        EXPECT_EQ(next.getIntSet("set", {}), (std::set{1, 2, 3}));
        EXPECT_EQ(next.getJson("set", {}).dump(), "[1, 2, 3]");
        EXPECT_EQ(next.getJson("json", {})["a"].int_value(), 1);
        EXPECT_EQ(next.getInt("count", 0), 3);
        EXPECT_EQ(next.getInt("gone", 7), 7);

        // Only the stored copy goes. The count stays 3 until loadData finds nothing and empties
        // the memory as well.
        next.deleteData();
        EXPECT_EQ(next.getInt("count", 0), 3);  // in memory it stays
        EXPECT_NE(next.loadData(), "");
        EXPECT_EQ(next.getInt("count", 0), 0);
    }
}

TEST(LibData, OnlyAMissingKeyGivesTheDefault) {
    LibData data;
    data.setStr("text", "5");
    data.setInt("number", 5);
    // The key exists, so the default 7 is not used and a text gives 0. Sets differ: a number in
    // place of a set gives the default.
    EXPECT_EQ(data.getInt("text", 7), 0);
    EXPECT_EQ(data.getStr("number", "default"), "");
    EXPECT_FALSE(data.getBool("number", true));
    EXPECT_EQ(data.getIntSet("number", {9}), std::set{9});
    EXPECT_EQ(data.getStr("absent", "default"), "default");
}
