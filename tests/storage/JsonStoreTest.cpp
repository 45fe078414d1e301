/*
 * Runs two JSON stores, Vz_UserDefault and SS::DataDefault, through the same typed tests and then
 * checks each alone where they differ. Both keep one JSON object in memory, load it when
 * setMainDataKey() names its key, and write it back as a whole on a flush, a change of key, the
 * background event or their own end. The tests compare the raw text in the UserStore, so spacing
 * and the order of members count too. A store writes only after something was marked as changed,
 * and several tests turn on which calls do that.
 */
#include <gtest/gtest.h>

#include <climits>

#include "engine/events/EventDispatcher.h"
#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"
#include "engine/scene/Director.h"
#include "engine/services/Folders.h"
#include "engine/services/Log.h"
#include "kvstore/KeyValueStore.h"
#include "storage/DataDefault.h"
#include "storage/Vz_UserDefault.h"

using engine::Data;
using engine::FileUtils;
using engine::Vec2;
using json11::Json;

namespace {

// Reads the UserStore directly, past the objects under test; "nothing" shows that no text is
// stored.
std::string storedText(const std::string& key = "test") {
    return engine::UserStore::getInstance()->getText(key, "nothing");
}

void store(const std::string& text) {
    engine::UserStore::getInstance()->setText("test", text);
}

void happens(const char* event) {
    engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(event);
}

template <class Store>
class JsonStores : public testing::Test {
protected:
    JsonStores() {
        // The UserStore outlives a test, so texts left by an earlier one would be loaded by the
        // next.
        for (const char* key : {"test", "other", "dat"}) engine::UserStore::getInstance()->remove(key);
    }

    // One that has just been made, as at the next start of the game.
    template <class Use>
    void withNewStore(Use use) {
        // Its end writes what has changed, so a test can look at the stored text once
        // withNewStore() has returned.
        Store fresh;
        fresh.setMainDataKey("test", false);
        use(fresh);
    }
};
using Both = testing::Types<Vz_UserDefault, SS::DataDefault>;
TYPED_TEST_SUITE(JsonStores, Both);

}  // namespace

TYPED_TEST(JsonStores, ValuesAreStoredByAFlushAndShowWhatWasAskedFor) {
    // `this->` is needed because the fixture is a template, whose members a typed test does not
    // find by their plain names.
    this->withNewStore([](auto& data) {
        // Asking for an absent key adds it as null, but that is no change by itself, so the flush
        // writes nothing. The null goes out later with the real changes.
        EXPECT_EQ(data.getIntegerForKey("absent", 7), 7);
        data.flush();
        EXPECT_EQ(storedText(), "nothing");
        data.setBoolForKey("bool", true);
        data.setBoolForKey("off", false);
        data.setFloatForKey("float", 0.1f);
        data.setDoubleForKey("double", 0.1);
        data.setStringForKey("text", "\"ü\"");
        EXPECT_EQ(storedText(), "nothing");
    });
    // Written when the object above ended. The float is widened to double first, hence
    // 0.10000000149011612, and reading narrows it back to exactly 0.1f.
    EXPECT_EQ(
        storedText(),
        R"({"absent": null, "bool": true, "double": 0.10000000000000001, "float": 0.10000000149011612, )"
        R"("off": false, "text": "\"ü\""})");
    EXPECT_EQ(storedText("dat"), "nothing");

    this->withNewStore([](auto& data) {
        EXPECT_TRUE(data.getBoolForKey("bool", false));
        EXPECT_FALSE(data.getBoolForKey("off", true));
        EXPECT_EQ(data.getFloatForKey("float", 0), 0.1f);
        EXPECT_EQ(data.getDoubleForKey("double", 0), 0.1);
        EXPECT_EQ(data.getStringForKey("text", ""), "\"ü\"");
        // A value of another type counts as missing and gives the default.
        EXPECT_EQ(data.getStringForKey("bool", "default"), "default");
        EXPECT_EQ(data.getIntegerForKey("text", -1), -1);
    });
}

TYPED_TEST(JsonStores, AnotherKeyIsAnotherObject) {
    store(R"({"a": 1})");
    this->withNewStore([](auto& data) {
        data.setIntegerForKey("b", 2);
        // Writes the old object before it loads the new one, so b reaches "test" without a flush.
        // The new object is empty, and asking it for a leaves the null seen below.
        data.setMainDataKey("other", false);
        EXPECT_EQ(storedText(), R"({"a": 1, "b": 2})");
        EXPECT_EQ(data.getIntegerForKey("a", 0), 0);
        data.setIntegerForKey("c", 3);
    });
    EXPECT_EQ(storedText("other"), R"({"a": null, "c": 3})");

    int lines = 0;
    engine::setLogSink([&](int, const std::string&, const std::string&) { ++lines; });
    // Neither text is a JSON object: one is cut off, the other is an array. Both leave the store
    // empty, and together they log one line.
    for (const char* text : {"{\"a\": 1", "[1]"}) {
        store(text);
        this->withNewStore([](auto& data) { EXPECT_EQ(data.getIntegerForKey("a", 9), 9); });
    }
    engine::setLogSink({});
    EXPECT_EQ(lines, 1);
}

TYPED_TEST(JsonStores, WhatCannotBeStoredNowIsStoredLater) {
    this->withNewStore([](auto& data) {
        data.setIntegerForKey("a", 1);
        KeyValueStore::open("user")->close();  // refuses changes, as when the disk is full
        // This write fails and the object stays marked as changed; otherwise the second flush
        // would have nothing to do.
        data.flush();
        KeyValueStore::open("user", "", engine::folders::stores());
        EXPECT_EQ(storedText(), "nothing");
        data.flush();
        EXPECT_EQ(storedText(), R"({"a": 1})");
    });
}

TYPED_TEST(JsonStores, ANewFlagWritesTheObjectAgain) {
    store(R"({"a":1})");
    this->withNewStore([](auto& data) {
        // The same key with the same flag leaves the text alone, as the missing space shows. The
        // other flag has it written again in the store's own form.
        data.setMainDataKey("test", false);
        EXPECT_EQ(storedText(), R"({"a":1})");
        data.setMainDataKey("test", true);
        EXPECT_EQ(storedText(), R"({"a": 1})");
    });
}

TYPED_TEST(JsonStores, NumbersArePackedIntoDigits) {
    // Digits run 0-9, A-Z, a-z, then - for 62 and _ for 63, the highest first and filled up with
    // 0. 64 in width 2 is 1 * 64 + 0, "10"; INT_MAX is 2^30 + (2^30 - 1), "1_____". A place that
    // would need more than 63 gets a point and a negative one a comma: 4096 leaves 64 for the
    // first of two places. Such texts read back as 0 here.
    struct {
        int value, width;
        const char* digits;
        int readBack;
    } const cases[] = {
        {4095, 2, "__", 4095},
        {64, 2, "10", 64},
        {0, 3, "000", 0},
        {35, 1, "Z", 35},
        {61, 1, "z", 61},
        {62, 1, "-", 62},
        {4096, 2, ".0", 0},
        {-1, 2, "0,", 0},
        {7, 0, "", 0},
        {1, 8, "00000001", 1},
        {INT_MAX, 6, "1_____", INT_MAX},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(TypeParam::to64Str(each.value, each.width), each.digits);
        EXPECT_EQ(TypeParam::to64Int(each.digits), each.readBack) << each.digits;
    }
    // Reading also takes + for 62 and / for 63: 62 * 64 + 63 = 4031.
    EXPECT_EQ(TypeParam::to64Int("+/"), 4031);
    // Seven digits of 63 are more than an int holds, so the result stops at INT_MAX.
    EXPECT_EQ(TypeParam::to64Int("_______"), INT_MAX);

    this->withNewStore([](auto& data) {
        data.setInt64ListForKey("list", {1, 2, 63}, 2);
        EXPECT_EQ(data.getStringForKey("list", ""), "01020_");
        std::vector<int> values{5};
        // The six digits divide by 2 but not by 4 or 5, so those widths read nothing. They would
        // divide by -2 as well, so widths below 1 need a check of their own. What is read is added
        // behind the 5.
        for (const int width : {2, 4, 5, 0, -2}) data.getInt64ListForKey("list", values, width);
        data.getInt64ListForKey("absent", values, 2);
        EXPECT_EQ(values, std::vector({5, 1, 2, 63}));
    });
}

TYPED_TEST(JsonStores, ListsAndMapsKeepTheirForm) {
    this->withNewStore([](auto& data) {
        data.setIntArrayForKey("ints", {1, -2});
        data.setStringArrayForKey("texts", {"a", ""});
        // With true the parts are cut towards zero, 1.7 to 1 and -2.7 to -2. Points lie flat in
        // one list, two numbers each.
        data.setVec2ListForKey("cells", {{1.7f, -2.7f}}, true);
        data.setVec2ListForKey("points", {{0.5f, 2}}, false);
        data.setMultIntArrayForKey("rows", {{1, 2}, {}});
        // Keys become texts and are sorted as such, so "10" comes before "9".
        data.setMap_IntIntForKey("map", {{9, 1}, {10, 2}, {-1, 3}});
    });
    EXPECT_EQ(storedText(), R"({"cells": [1, -2], "ints": [1, -2], "map": {"-1": 3, "10": 2, "9": 1}, )"
                            R"("points": [0.5, 2], "rows": [[1, 2], []], "texts": ["a", ""]})");

    store(R"({"ints": [1, "x", 2.9], "texts": ["a", 5], "cells": [1, -2], "odd": [1, 2, 3],)"
          R"("rows": [[1, null], 7], "map": {"9": 1, "x": 4}, "text": "[1]"})");
    this->withNewStore([](auto& data) {
        // A text that spells out a list is not taken for one here, so the four eights stay. A real
        // list replaces them, with 0 for "x" and 2 for 2.9.
        std::vector<int> ints{8, 8, 8, 8};
        data.getIntArrayForKey("text", ints);
        EXPECT_EQ(ints.size(), 4u);
        data.getIntArrayForKey("ints", ints);
        EXPECT_EQ(ints, std::vector({1, 0, 2}));
        EXPECT_EQ(data.getStringArrayForKey("texts"), std::vector<std::string>({"a", ""}));
        EXPECT_TRUE(data.getIntArrayForKey("absent").empty());

        // Points and rows are added to what is already there. A list of odd length or an object
        // gives no points, and the 7 in place of a row becomes an empty row.
        std::vector<Vec2> points{{7, 7}};
        for (const char* key : {"cells", "odd", "map"}) data.getVec2ListForKey(key, points);
        EXPECT_EQ(points, std::vector<Vec2>({{7, 7}, {1, -2}}));
        std::vector<std::vector<int>> rows{{5}};
        data.getMultIntArrayForKey("rows", rows);
        EXPECT_EQ(rows, std::vector<std::vector<int>>({{5}, {1, 0}, {}}));
        // Members are merged in: 9 is overwritten, 3 stays, and "x", which is no number, lands
        // under 0.
        std::map<int, int> map{{9, 5}, {3, 3}};
        data.getMap_IntIntForKey("map", map);
        EXPECT_EQ(map, (std::map<int, int>{{0, 4}, {3, 3}, {9, 1}}));
        // This map is replaced instead of merged, so "gone" disappears, but only when the stored
        // value is an object.
        std::map<std::string, Json> members{{"gone", 1}};
        data.getMapForKey("text", members);
        EXPECT_EQ(members.size(), 1u);
        data.getMapForKey("map", members);
        EXPECT_EQ(members, (Json::object{{"9", 1}, {"x", 4}}));
    });
}

TYPED_TEST(JsonStores, AreStoredWhenTheGameGoesToTheBackground) {
    this->withNewStore([](auto& data) {
        data.setBackEvent("background");
        data.setIntegerForKey("a", 1);
        happens("background");
        EXPECT_EQ(storedText(), R"({"a": 1})");
    });
    // The store is gone by now; a listener left behind would run on a destroyed object.
    happens("background");
}

TEST(UserDefault, ReadsTextsThatSpellOutJson) {
    store(R"({"bool": "true", "int": "5", "set": "[3, 1, \"x\"]", "map": "{\"a\": 1}", "words": "a b"})");
    Vz_UserDefault data;
    data.setMainDataKey("test", false);
    // This store reads texts that spell a bool, an int, a list or a map as those values.
    // getFloatForKey() does not and gives its default.
    EXPECT_TRUE(data.getBoolForKey("bool", false));
    EXPECT_EQ(data.getIntegerForKey("int", 0), 5);
    EXPECT_EQ(data.getFloatForKey("int", 7), 7);
    EXPECT_EQ(data.getStringForKey("int", ""), "5");
    std::set<int> set{8};
    data.getIntSet("set", set, {9});
    // The 8 that was there is replaced, and "x" becomes 0.
    EXPECT_EQ(set, std::set({0, 1, 3}));
    data.getIntSet("none", set, {9});
    EXPECT_EQ(set, std::set({9}));
    std::map<std::string, int> ints;
    data.getStrIntMap("map", ints, {});
    EXPECT_EQ(ints.at("a"), 1);
    std::map<std::string, std::string> texts;
    data.getStrStrMap("map", texts, {});
    EXPECT_EQ(texts.at("a"), "");
    data.getStrStrMap("words", texts, {{"b", "c"}});
    EXPECT_EQ(texts.at("b"), "c");
    EXPECT_EQ(data.log("int"), R"("5")");

    // The other store leaves such texts as texts, so the same getters give their defaults.
    SS::DataDefault twin;
    twin.setMainDataKey("test", false);
    EXPECT_FALSE(twin.getBoolForKey("bool", false));
    EXPECT_EQ(twin.getIntegerForKey("int", 1), 1);
}

TEST(UserDefault, ErasesAndCopiesValues) {
    store(R"({"a": 1, "b": null})");
    Vz_UserDefault data;
    data.setMainDataKey("test", false);
    // The stored 1 plus 5 is 6, and the default 10 plus 1 is 11. Neither is written until erase()
    // stores the object, which it does even for a key that is not there.
    EXPECT_EQ(data.trigger("a", 5, 0) + data.trigger("c", 1, 10), 17);
    EXPECT_EQ(storedText(), R"({"a": 1, "b": null})");
    data.erase("none");
    EXPECT_EQ(storedText(), R"({"a": 6, "b": null, "c": 11})");

    Json value;
    // A stored null counts as a value; the default is for a missing key.
    data.getJson("b", value, 5);
    EXPECT_TRUE(value.is_null());
    data.getJson("none", value, 5);
    EXPECT_EQ(value, Json(5));

    Vz_UserDefault copy;
    copy.setMainDataKey("other", false);
    copy.setJson("gone", true);
    // Takes over the values and drops "gone", but keeps its own key. The flush therefore goes to
    // "other", and eraseAll() on the source does not reach the copy.
    copy.clone(data);
    copy.flush();
    data.eraseAll();
    EXPECT_EQ(storedText(), "{}");
    EXPECT_EQ(storedText("other"), R"({"a": 6, "b": null, "c": 11})");
}

TEST(UserDefault, HearsTheEventsNamedLast) {
    struct Counting : Vz_UserDefault {
        void toBackground() override { ++background; }
        void toForeground() override { ++foreground; }
        int background = 0, foreground = 0;
    } data;
    data.setBackEvent("first");
    // Takes the place of "first", so that event no longer counts when all three happen below.
    data.setBackEvent("second");
    data.setForeEvent("third");
    for (const char* event : {"first", "second", "third"}) happens(event);
    EXPECT_EQ(data.background, 1);
    EXPECT_EQ(data.foreground, 1);
    // true takes away the foreground listener; the one for the background stays.
    data.removeListener(true);
    happens("third");
    happens("second");
    EXPECT_EQ(data.background, 2);
    EXPECT_EQ(data.foreground, 1);
}

TEST(DataDefault, AsksItsOwnerAtTheFirstEventNamed) {
    struct Strategy : SS::DataDefault {
        void toBackground() override {
            setInt("round", 3);
            // The base writes the object, so values for this save have to be set before the call.
            DataDefault::toBackground();
        }
    } data;
    store("{}");
    data.setMainDataKey("test", false);
    data.setBackEvent("first");
    // Unlike in Vz_UserDefault, the event named first stays and this call has no effect.
    data.setBackEvent("second");
    happens("second");
    EXPECT_EQ(storedText(), "{}");
    happens("first");
    EXPECT_EQ(storedText(), R"({"round": 3})");
}

TEST(DataDefault, ClearedDataStayStoredUntilTheNextChange) {
    store(R"({"a": 1})");
    SS::DataDefault data;
    data.setMainDataKey("test", false);
    data.setInt(-1, 9);
    // Empties the memory and leaves nothing marked as changed, so the flush writes nothing and the
    // old text stays. The next value set is a change and replaces the whole text.
    data.clearData();
    data.flush();
    EXPECT_EQ(storedText(), R"({"a": 1})");
    data.setInt(3, 9);
    EXPECT_EQ(data.getInt(3, 0), 9);
    data.flush();
    EXPECT_EQ(storedText(), R"({"3": 9})");
    data.clearData();
    // Without this mark the emptied object would not be written, as the first flush above shows.
    data.markDirty();
    data.flush();
    EXPECT_EQ(storedText(), "{}");
}

TEST(DataDefault, BytesWaitForAnotherChange) {
    store("{}");
    SS::DataDefault data;
    data.setMainDataKey("test", false);
    // Does not mark the object as changed, so the bytes wait in memory until the text set below
    // takes them along. They are stored as Base64: 00 FF becomes "AP8=".
    data.setDataForKey("bytes", Data("\0\xff", 2));
    data.flush();
    EXPECT_EQ(storedText(), "{}");
    data.setStringForKey("text", "no Base64!");
    data.flush();
    EXPECT_EQ(storedText(), R"({"bytes": "AP8=", "text": "no Base64!"})");
    EXPECT_EQ(data.getDataForKey("bytes", {}), Data("\0\xff", 2));
    // A text that is not Base64 gives the default.
    EXPECT_EQ(data.getDataForKey("text", Data("x", 1)), Data("x", 1));
    EXPECT_TRUE(data.getDataForKey("none", {}).isNull());
}

TEST(DataDefault, MayLiveInAFileAndStaysDirtyUntilItIsWritten) {
    FileUtils& files = *FileUtils::getInstance();
    const std::string folder = files.writablePath() + "records";
    files.removeFolder(folder);
    store("untouched");
    {
        SS::DataDefault data;
        // Has to come before setMainDataKey(), which loads from the place chosen here.
        data.inFile = true;
        data.setMainDataKey("records/test", false);
        data.setInt("a", 1);
        engine::setLogSink([](int, const std::string&, const std::string&) {});
        // The folder does not exist yet, so this write fails, with the log silenced. The object
        // stays marked as changed, and the flush after createFolder() writes it.
        data.flush();
        engine::setLogSink({});
        files.createFolder(folder);
        data.flush();
    }
    EXPECT_EQ(files.readText(folder + "/test.json"), R"({"a": 1})");
    EXPECT_EQ(storedText(), "untouched");

    SS::DataDefault again;
    again.inFile = true;
    again.setMainDataKey("records/test", false);
    EXPECT_EQ(again.getInt("a", 0), 1);

    // A file that was cut off gives an empty object, but its text is kept under .damaged, where a
    // later write of cut.json does not overwrite it.
    files.writeText("{\"a\": 1", folder + "/cut.json");
    again.setMainDataKey("records/cut", false);
    EXPECT_EQ(again.getInt("a", 0), 0);
    EXPECT_EQ(files.readText(folder + "/cut.json.damaged"), "{\"a\": 1");
}
