/*
 * Checks that values in the UserStore keep their exact bytes across a restart, that flushing is
 * limited, and how a value reads as another kind. A restart is played by closing and reopening the
 * key-value store that lies beneath.
 */
#include "engine/files/UserStore.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/services/Folders.h"
#include "kvstore/KeyValueStore.h"

using namespace engine;

namespace {

// What the next start of the game would see.
UserStore& restarted() {
    KeyValueStore::open("user")->close();
    KeyValueStore::open("user", "", folders::stores());
    return *UserStore::getInstance();
}

}  // namespace

TEST(UserStore, ValuesSurviveARestartBitForBit) {
    UserStore& store = *UserStore::getInstance();
    store.setFloat("0.1 \"浮\"", 0.1f);
    store.setText("", "");
    // Each quote would need escaping in a text format, and the last byte is no complete UTF-8
    // character.
    store.setText("json", std::string(300000, '"') + "\n\xe4");
    store.setInt("removed", 1);
    store.remove("removed");
    store.remove("removed");
    store.flush();

    EXPECT_EQ(restarted().getFloat("0.1 \"浮\""), 0.1f);
    // The key exists, so 0.1 is cut to 0 and the default is not used.
    EXPECT_EQ(store.getInt("0.1 \"浮\"", 5), 0);
    EXPECT_EQ(store.getText("", "default"), "");
    EXPECT_EQ(store.getText("json"), std::string(300000, '"') + "\n\xe4");
    // Two different defaults: a value still stored would be counted twice and give an even sum,
    // never 11.
    EXPECT_EQ(store.getInt("removed", 5) + store.getInt("removed", 6), 11);
}

TEST(UserStore, TheDiskIsAskedForWorkOnceIn30Seconds) {
    UserStore& store = *UserStore::getInstance();
    store.flushNow();
    // The flush just before uses up the turn, so this one reports that it did nothing.
    EXPECT_FALSE(store.flush());
}

TEST(UserStore, ValuesReadAsAnotherKindConvert) {
    UserStore& store = *UserStore::getInstance();
    store.setText("text", "12.5 apples");
    store.setBool("bool", true);
    store.setFloat("float", 0.1f);
    store.setInt("int", 3);
    // Takes the number at the start of the text and cuts it to an integer; the rest is ignored.
    EXPECT_EQ(store.getInt("text"), 12);
    EXPECT_EQ(store.getFloat("text"), 12.5f);
    EXPECT_TRUE(store.getBool("text"));
    EXPECT_EQ(store.getText("bool"), "true");
    EXPECT_EQ(store.getText("float"), "0.1");
    EXPECT_EQ(store.getFloat("int"), 3.0f);
    EXPECT_EQ(store.getText("none", "d"), "d");
}
