/*
 * Checks KestroTool's helpers: random draws, test groups, file names, day counts, stopwatches, the
 * memory check and the packing of texts. Random results are tested by their bounds, or by drawing
 * so often that each possible value turns up. Test groups and launch times are kept in UserStore,
 * KestroPlatform and KestroFile, so those tests plant or read values there. Time comes from
 * SetClock, except for the millisecond stopwatch, which runs on processor time.
 */
#include "sdk/core/KestroTool.h"

#include <algorithm>

#include "SetClock.h"
#include "engine/files/UserStore.h"
#include "platform/jni/JavaTest.h"
#include "sdk/bridge/KestroPlatform.h"
#include "sdk/core/KestroFile.h"

using Texts = std::vector<std::string>;

class KestroToolTest : public JavaTest {
protected:
    KestroTool& tool = *KestroTool::getInstance();
};

TEST_F(KestroToolTest, DrawsWithinBounds) {
    EXPECT_EQ(tool.randomInt(5, 5), 5);
    // An upper bound below the lower one gives the lower one.
    EXPECT_EQ(tool.randomInt(5, 4), 5);
    EXPECT_EQ(tool.randomIntEx(5, 4), 5);
    std::set<int> drawn, drawnEx;
    // Both bounds belong to the range. With four values, 500 draws practically never miss one.
    for (int i = 0; i < 500; ++i) {
        drawn.insert(tool.randomInt(-1, 2));
        drawnEx.insert(tool.randomIntEx(-1, 2));
        const float real = tool.randomFloat(1, 2);
        EXPECT_TRUE(real >= 1 && real <= 2);
    }
    EXPECT_EQ(drawn, std::set<int>({-1, 0, 1, 2}));
    EXPECT_EQ(drawnEx, drawn);

    const std::vector<int> three = tool.randomIntVector(1, 5, 3);
    EXPECT_EQ(three.size(), 3u);
    EXPECT_EQ(std::set<int>(three.begin(), three.end()).size(), 3u);
    EXPECT_TRUE(std::all_of(three.begin(), three.end(), [](int number) { return number > 0 && number < 6; }));
    // Numbers are not repeated, so a range of three cannot fill five places, and the two left over
    // are 0.
    std::vector<int> five = tool.randomIntVector(1, 3, 5);
    std::sort(five.begin(), five.end());
    EXPECT_EQ(five, std::vector<int>({0, 0, 1, 2, 3}));

    EXPECT_EQ(tool.randomString(0), "");
    const std::string text = tool.randomString(50);
    EXPECT_EQ(text.size(), 50u);
    EXPECT_EQ(text.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789"), text.npos);
}

TEST_F(KestroToolTest, KeepsTestGroups) {
    auto& settings = *engine::UserStore::getInstance();
    settings.remove("test");
    EXPECT_EQ(tool.getABTestRandomValue("test", {}), 0);
    const int group = tool.getABTestRandomValue("test", {1, 2});
    EXPECT_TRUE(group == 1 || group == 2);
    // If the group were drawn anew each time, twenty equal answers would be about a one in a
    // million chance.
    for (int i = 0; i < 20; ++i) EXPECT_EQ(tool.getABTestRandomValue("test", {1, 2}), group);
    // The kept group is not among the new choices, so another is drawn and takes its place in the
    // store.
    const int other = tool.getABTestRandomValue("test", {3, 4});
    EXPECT_TRUE(other == 3 || other == 4);
    EXPECT_EQ(settings.getInt("test"), other);

    auto& store = *KestroPlatform::getInstance();
    // A kept 50 lies within 1 to 100 and stays. 150 lies outside, so a new number is drawn and
    // stored.
    for (const int kept : {50, 150}) {
        store.setIntForKey("bucket", kept);
        const int bucket = tool.getABTestRandomInt("bucket", 1, 100);
        EXPECT_TRUE(kept == 50 ? bucket == 50 : bucket >= 1 && bucket <= 100);
        EXPECT_EQ(store.getIntForKey("bucket", 0), bucket);
    }
}

TEST_F(KestroToolTest, DrawsAnewDuringTheFirstRun) {
    // During the first run these functions draw at every call, which is why both values turn up
    // below. In a later run this test would not hold.
    ASSERT_TRUE(KestroFile::getInstance()->isFirstLaunchGame());
    auto& store = *KestroPlatform::getInstance();
    std::set<int> ranges, sets, lists;
    for (int i = 0; i < 100; ++i) {
        ranges.insert(tool.getABTestForFirstLaunchRandom("a", 1, 2));
        sets.insert(tool.getABTestForFirstLaunchRandom("b", {3, 5}));
        lists.insert(tool.getABCTestForFirstLaunchRandom("c", std::vector{7, 9}));
    }
    EXPECT_EQ(ranges, std::set<int>({1, 2}));
    EXPECT_EQ(sets, std::set<int>({3, 5}));
    EXPECT_EQ(lists, std::set<int>({7, 9}));
    // The default of 0 is not among the choices, so this also shows that a draw was stored.
    EXPECT_TRUE(lists.contains(store.getIntForKey("c", 0)));
}

TEST_F(KestroToolTest, TakesNamesApart) {
    EXPECT_TRUE(tool.isPath("a/b") && tool.isPath("\\a") && !tool.isPath("ab"));
    // Both kinds of slash separate folders, and the suffix begins after the last dot. A name
    // without either comes back whole from all three functions, and the bare name keeps its
    // folders.
    const struct {
        const char* path;
        const char* name;
        const char* bare;
        const char* suffix;
    } cases[] = {
        {"x/y/z.png", "z.png", "x/y/z", "png"}, {"z", "z", "z", "z"}, {"a\\b.c.d", "b.c.d", "a\\b.c", "d"}};
    for (const auto& test : cases) {
        EXPECT_EQ(tool.getFileNameForPath(test.path), test.name);
        EXPECT_EQ(tool.getFileNameNoSuffix(test.path), test.bare);
        EXPECT_EQ(tool.getSuffix(test.path), test.suffix);
    }
}

TEST_F(KestroToolTest, CountsDaysFromTheFirstLaunch) {
    KestroFile& file = *KestroFile::getInstance();
    // The first launch is at 23:00 UTC, an hour before midnight. This separates the two ways of
    // counting: full days of 86400 seconds start at 1 and change at 23:00, while UTC days start at
    // 0 and change after one hour. The install time is 23:59:59 of the day before the launch, so
    // calendar days give 1 at launch and 2 from midnight on.
    const int midnight = 1700006400, first = midnight - 3600;
    file.setFirstLaunchSec(first);
    file.setFirstLaunchMin(first / 60);
    answer("platform.getInstallTime", std::to_string(midnight - 86401));
    const struct {
        int now, minutes, day, utcDay, installDay;
    } cases[] = {{first, 0, 1, 0, 1},
                 {midnight - 1, 59, 1, 0, 1},
                 {midnight, 60, 1, 1, 2},
                 {first + 86399, 1439, 1, 1, 2},
                 {first + 86400, 1440, 2, 1, 2}};
    for (const auto& test : cases) {
        const SetClock clock(test.now + 0.9);
        EXPECT_EQ(tool.getCurTimeSec(), test.now);
        EXPECT_EQ(tool.getIntervalSecForFirstLaunch(), test.now - first);
        EXPECT_EQ(tool.getIntervalMinForFirstLaunch(), test.minutes);
        EXPECT_EQ(tool.getIntervalDayForFirstLaunch(), test.day);
        EXPECT_EQ(tool.getIntervalDayForFirstLaunchUTC(), test.utcDay);
        EXPECT_EQ(tool.getIntervalDayForInstall(), test.installDay);
    }
    // A time given as argument is used instead of the clock, and the day before the launch gives a
    // negative count.
    EXPECT_EQ(tool.getIntervalDayForFirstLaunchUTC(first - 86400), -1);
}

TEST_F(KestroToolTest, StopsTime) {
    SetClock clock(1000);
    EXPECT_EQ(tool.getIntervalTimeForStart("never"), 0);
    tool.setStartTime("watch");
    clock.now += 12.5;
    EXPECT_EQ(tool.getIntervalTimeForStart("watch"), 12);
    clock.now -= 3600;  // the player has set it back
    // A clock set back gives 0, not a negative time.
    EXPECT_EQ(tool.getIntervalTimeForStart("watch"), 0);
    tool.resetStartTime("watch");
    EXPECT_EQ(tool.getIntervalTimeForStart("watch"), 0);

    EXPECT_EQ(tool.getIntervalTimeMsecForStart("never"), 0);
    // std::clock() counts microseconds of processor time here. Sleeping would not move it, so the
    // loops below keep the processor busy.
    const auto processorMs = [] { return std::clock() / 1000; };
    while (processorMs() == 0) {
    }
    tool.setStartTimeMsec("ms");
    const auto start = processorMs();
    while (processorMs() < start + 20) {
    }
    // One millisecond less than waited, to allow for rounding.
    EXPECT_GE(tool.getIntervalTimeMsecForStart("ms"), 19);
}

TEST_F(KestroToolTest, JudgesMemory) {
    // Up to 300 megabytes is too little and 301 is enough, but 0 and -1 count as enough too.
    const std::pair<const char*, bool> cases[] = {
        {"-1", true}, {"0", true}, {"1", false}, {"300", false}, {"301", true}};
    for (const auto& [megabytes, safe] : cases) {
        answer("platform.getAvailableMemory", megabytes);
        EXPECT_EQ(tool.isMemorySafe(), safe) << megabytes;
    }
}

TEST_F(KestroToolTest, PacksTexts) {
    // An empty text gives an empty result, not the MD5 of no bytes.
    EXPECT_EQ(tool.getMD5(""), "");
    EXPECT_EQ(tool.getMD5("abc"), "900150983cd24fb0d6963f7d28e17f72");

    EXPECT_EQ(tool.compress("abc"), "eJxLTEoGAAJNASc=");
    EXPECT_EQ(tool.compress(""), "eJwDAAAAAAE=");
    EXPECT_EQ(tool.decompress("eJxLTEoGAAJNASc="), "abc");
    // Text that is empty, not Base64, not compressed data or cut short gives an empty result.
    for (const char* damaged : {"", "?", "abcd", "eJxLTEoG"}) EXPECT_EQ(tool.decompress(damaged), "");

    // Made by gzip and Base64 from "hello", neighbours exchanged, with an "x" before every ten characters.
    EXPECT_EQ(tool.decrypt("x4HIsAAAAAAxAA8AItczJnxwBGChp2AQBxAAAA=="), "hello");
    std::string all;
    // Starts at 1 because the scrambled form carries text only up to the first zero byte, as the
    // "ab\0cd" case below shows.
    for (int i = 1; i < 256; ++i) all += static_cast<char>(i);
    for (int i = 0; i < 300; ++i) all += std::to_string(i * 7919);
    for (const std::string& text : {std::string(), std::string("广告"), all}) {
        const std::string scrambled = tool.encrypt(text);
        EXPECT_EQ(scrambled.find_first_of("+/"), text.npos);
        EXPECT_EQ(tool.decrypt(scrambled), text);
        EXPECT_EQ(tool.decompress(tool.compress(text)), text);
        std::string again = tool.encrypt(text);
        ASSERT_EQ(again.size(), scrambled.size());
        // The characters at 0, 11, 22 and so on are random fill. Once they are copied over, two
        // encryptions of one text must be equal.
        for (size_t i = 0; i < again.size(); i += 11) again[i] = scrambled[i];
        EXPECT_EQ(again, scrambled);
    }
    EXPECT_EQ(tool.decrypt(tool.encrypt(std::string("ab\0cd", 5))), "ab");
    // Without its first character the fill is no longer where decrypt() expects it, so the rest
    // cannot be unpacked.
    EXPECT_EQ(tool.decrypt(tool.encrypt(all).substr(1)), "");
    EXPECT_EQ(tool.decrypt(""), "");
}
