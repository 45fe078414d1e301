/*
 * Checks a small store of numbers under numeric keys, kept either in the user store or in a file,
 * and the string helpers beside it. One object writes and a second one with the same setup reads,
 * so the numbers must have left the first object's memory.
 */
#include "audio/JsonData.h"

#include <gtest/gtest.h>

#include "audio/ZWTools.h"
#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"

using zw::JsonData;
using zw::ZWTools;

TEST(JsonData, KeepsNumbersInTheStoreOrInAFile) {
    for (const bool toFile : {false, true}) {
        JsonData data;
        data.setup("sounds", toFile);
        data.deleteData();
        // loadData() returns an error text, and an empty one means success. After deleteData()
        // there is nothing to load, so get() falls back to its second argument.
        EXPECT_NE(data.loadData(), "");
        EXPECT_EQ(data.get(2, 5), 5);
        data.set(2, 0);
        data.set(1, 7);

        JsonData later;
        later.setup("sounds", toFile);
        EXPECT_EQ(later.loadData(), "");
        EXPECT_EQ(later.get(1, 5), 7);
        // A stored 0 is a value of its own and must not be taken for a missing key, which would
        // give 5.
        EXPECT_EQ(later.get(2, 5), 0);
    }
    EXPECT_EQ(engine::UserStore::getInstance()->getText("sounds"), R"({"1": 7, "2": 0})");
    const std::string file = engine::FileUtils::getInstance()->writablePath() + "sounds";
    EXPECT_EQ(engine::FileUtils::getInstance()->readText(file), R"({"1": 7, "2": 0})");

    JsonData damaged;
    damaged.setup("sounds", false);
    damaged.set(1, 7);
    engine::UserStore::getInstance()->setText("sounds", R"({"1": 7)");
    EXPECT_NE(damaged.loadData(), "");
    // A failed load also drops what the object held: the 7 set above is gone and the default comes
    // back.
    EXPECT_EQ(damaged.get(1, 5), 5);
}

TEST(ZWTools, CutsNames) {
    EXPECT_EQ(ZWTools::removeExtension("a.b.bnk"), "a.b");
    EXPECT_EQ(ZWTools::removeExtension("a"), "a");
    EXPECT_EQ(ZWTools::removeLastPathComponent("a/b/c"), "a/b");
    EXPECT_EQ(ZWTools::removeLastPathComponent("c"), "c");
    EXPECT_EQ(ZWTools::getLastPathComponent("a/b/c"), "c");
    EXPECT_EQ(ZWTools::getLastPathComponent("a/"), "");

    std::vector<std::string> pieces = {"before"};
    std::string line = ",a,,b\r\nc";
    // The pieces are added behind those already in the vector, empty ones are left out, and the
    // line itself is cut at its first line end.
    ZWTools::splitString(line, ',', pieces);
    EXPECT_EQ(pieces, std::vector<std::string>({"before", "a", "b"}));
    EXPECT_EQ(line, ",a,,b");
}
