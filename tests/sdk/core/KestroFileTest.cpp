/*
 * Checks what KestroFile remembers from one run of the program to the next, and under which keys.
 * Values go through KestroPlatform's key store, apart from the crash count, which lies in the
 * engine's UserStore. An object reads a value when it is first needed and then answers from
 * memory, so a test makes a second KestroFile to see what was really stored. The keys are spelled
 * out here because a renamed key would lose what players' devices already hold.
 */
#include "sdk/core/KestroFile.h"

#include "SetClock.h"
#include "engine/files/UserStore.h"
#include "platform/jni/JavaTest.h"
#include "sdk/bridge/KestroPlatform.h"
#include "sdk/core/KestroTool.h"

using Texts = std::vector<std::string>;

// Each object plays one run of the program.
class KestroFileTest : public JavaTest {
protected:
    // Gives tests direct access to the stored values, to plant them before a KestroFile reads them
    // or to look at them afterwards.
    KestroPlatform& store = *KestroPlatform::getInstance();
};

TEST_F(KestroFileTest, KnowsTheFirstRun) {
    // The half second is dropped: 1700000059.5 gives second 1700000059, and divided by 60 that
    // gives minute 28333334.
    SetClock clock(1700000059.5);
    answer("platform.getAppVersion", "129");
    KestroFile first;
    // Asked twice because asking must not end the first run: the answer holds for the object's
    // whole life.
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(first.isFirstLaunchGame());
    EXPECT_EQ(first.getFirstLaunchSec(), 1700000059);
    EXPECT_EQ(first.getFirstLaunchMin(), 28333334);
    EXPECT_EQ(first.getFirstVersionCode(), 129);
    const std::string id = first.getRandomUUID();
    EXPECT_EQ(id.size(), 50u);
    EXPECT_EQ(id.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789"), id.npos);

    // More than a day passes and the app gets a new version. Both the old object and a new one
    // must still give the values of the first launch.
    clock.now += 100000;
    answer("platform.getAppVersion", "130");
    EXPECT_EQ(first.getFirstLaunchSec(), 1700000059);
    KestroFile second;
    for (int i = 0; i < 2; ++i) EXPECT_FALSE(second.isFirstLaunchGame());
    EXPECT_EQ(second.getFirstLaunchSec(), 1700000059);
    EXPECT_EQ(second.getFirstLaunchMin(), 28333334);
    EXPECT_EQ(second.getFirstVersionCode(), 129);
    EXPECT_EQ(second.getRandomUUID(), id);
}

TEST_F(KestroFileTest, CountsAcrossRunsUnderFixedKeys) {
    using File = KestroFile;
    // Pairs each key with the member functions that raise and read its counter, so that one loop
    // can test them all. A new counter needs just a new row.
    const struct {
        const char* key;
        void (File::*add)();
        int (File::*get)();
    } counters[] = {
        {"mLSN", &File::aLSN, &File::gLSN},
        {"mLFN", &File::aLFN, &File::gLFN},
        {"mASSN", &File::aASSN, &File::gASSN},
        {"TotalAdShowNum", &File::addTotalAdShowNum, &File::getTotalAdShowNum},
        {"TotalInterstitialAdClickNum", &File::addTotalInterstitialAdClickNum,
         &File::getTotalInterstitialAdClickNum},
        {"TotalInterstitialAdClickNum0", &File::addTotalInterstitialAdClickNum_admob,
         &File::getTotalInterstitialAdClickNum_admob},
        {"TotalInterstitialAdClickNum1", &File::addTotalInterstitialAdClickNum_facebook,
         &File::getTotalInterstitialAdClickNum_facebook},
        {"TotalInterstitialAdValidClickNum", &File::addTotalInterstitialAdValidClickNum,
         &File::getTotalInterstitialAdValidClickNum},
        {"TotalInterstitialAdValidClickNum0", &File::addTotalInterstitialAdValidClickNum_admob,
         &File::getTotalInterstitialAdValidClickNum_admob},
        {"TotalInterstitialAdValidClickNum1", &File::addTotalInterstitialAdValidClickNum_facebook,
         &File::getTotalInterstitialAdValidClickNum_facebook},
        {"TotalBannerAdClickNum", &File::addTotalBannerAdClickNum, &File::getTotalBannerAdClickNum},
        {"KestroLoginGameNum", &File::addLoginGameNum, &File::getLoginGameNum},
    };
    for (const auto& counter : counters) {
        // Starting from 4 shows that adding builds on the stored value: 4 + 1 + 1 = 6, whereas a
        // counter that ignored the store would reach 2.
        store.setIntForKey(counter.key, 4);
        // Both objects exist before anything is added. That the second still finds 6 shows that it
        // reads the store when asked, not when constructed.
        File first, second;
        (first.*counter.add)();
        (first.*counter.add)();
        EXPECT_EQ((first.*counter.get)(), 6) << counter.key;
        EXPECT_EQ((second.*counter.get)(), 6) << counter.key;
        store.setIntForKey(counter.key, 9);  // unseen by runs that have read it
        EXPECT_EQ((second.*counter.get)(), 6) << counter.key;
    }
}

TEST_F(KestroFileTest, KeepsValuesUnderFixedKeys) {
    KestroFile file;
    // The app's version is part of the server config's key, KestroServerConfig129, so a config
    // kept by one version is not found by another.
    answer("platform.getAppVersion", "129");
    // Each row writes through the shared object, names the platform call that must come of it, and
    // reads back through a new KestroFile, which cannot answer from the writer's memory. Results
    // are turned into int so that texts, switches and numbers fit one table. Where a key contains
    // numbers, they are joined to it as they are: level 7 gives "7levelFailNum", and the state for
    // 1, 12 and 3 lies under "1123". There the stored 99 reads back as false.
    const struct {
        std::function<void()> write;
        const char* line;
        std::function<int()> read;
        int result;
    } cases[] = {
        {[&] { file.setDeviceId("d"); }, "setStringForKey,UserDeviceId,d",
         [] { return int(KestroFile().getDeviceId() == "d"); }, 1},
        {[&] { file.setServerConfig("c"); }, "setStringForKey,KestroServerConfig129,c",
         [] { return int(KestroFile().getServerConfig() == "c"); }, 1},
        {[&] { file.setServerConfigAdVersion(12); }, "setIntForKey,KestroServerConfigAdVersion,12",
         [] { return KestroFile().getServerConfigAdVersion(); }, 12},
        {[&] { file.setAdShowForDay(3, 8); }, "setIntForKey,AdDayShowNum3,8",
         [] { return KestroFile().getAdShowForDay(3); }, 8},
        {[&] { file.setLastSendAdShowDay(5); }, "setIntForKey,LastAdShowDay,5",
         [] { return KestroFile().getLastSendAdShowDay(); }, 5},
        {[&] { file.setAdVipUserSend(); }, "setBoolForKey,isAdVipUserSend,true",
         [] { return int(KestroFile().getAdVipUserSend()); }, 1},
        {[&] { file.addLevelFailNum(7); }, "setIntForKey,7levelFailNum,1",
         [] { return KestroFile().getLevelFailNum(7); }, 1},
        {[&] { file.addLevelQuitNum(7); }, "setIntForKey,7levelQuitNum,1",
         [] { return KestroFile().getLevelQuitNum(7); }, 1},
        {[&] { file.setLevelAdClick(7, 2); }, "setIntForKey,7LevelAdClick,2",
         [] { return KestroFile().getLevelAdClick(7); }, 2},
        {[&] { file.setLevelAdClickSendFinished(7); }, "setIntForKey,7IsLevelAdClickSend,1",
         [] { return KestroFile().getLevelAdClickSend(7); }, 1},
        {[&] { file.setFirstLevelState(1, 12, 3); }, "setIntForKey,1123,99",
         [] { return int(KestroFile().getFirstLevelState(1, 12, 3)); }, 0},
        {[&] { file.setCurLevel(6); }, "setIntForKey,KestroCurrentLevel,6",
         [] { return KestroFile().getCurLevel(); }, 6},
        {[&] { file.addPlayNumForLevel(7); }, "setIntForKey,PlayNumForLevel:7,1",
         [] { return KestroFile().getPlayNumForLevel(7); }, 1},
        {[&] { file.addGameTotalTimeSec(30); }, "setIntForKey,KestroGameTotalTimeSec,30",
         [] { return KestroFile().getGameTotalTimeSec(); }, 30},
        {[&] { file.addLevelTotalTimeSec(20); }, "setIntForKey,KestroLevelTotalTimeSec,20",
         [] { return KestroFile().getLevelTotalTimeSec(); }, 20},
        {[&] { file.setSendScreenRecordFinished(7); }, "setBoolForKey,7SendScreenRecordFinished,true",
         [] { return int(KestroFile().isSendScreenRecordFinished(7)); }, 1},
        {[&] { file.setDeviceInfoSendFinish_levelStatistics(false); },
         "setIntForKey,isSendDeviceInfoFinished,1",
         [] { return int(KestroFile().isDeviceInfoSendFinished_levelStatistics()); }, 1},
        {[&] { file.setLevelStatisticsUser(true); }, "setIntForKey,isLevelStatisticsUserState,1",
         [] { return KestroFile().getLevelStatisticsUserState(); }, 1},
        {[&] { file.setGTStatisticsUser(false); }, "setIntForKey,IsGTStatisticsUserState,0",
         [] { return KestroFile().getGTStatisticsUserState(); }, 0},
        {[&] { file.setGT2StatisticsUser(true); }, "setIntForKey,IsGT2StatisticsUserState,1",
         [] { return KestroFile().getGT2StatisticsUserState(); }, 1},
        {[&] { file.setDeviceInfoSendFinish(true); }, "setIntForKey,UserBehaviorIsDeviceInfoSendFinished,1",
         [] { return int(KestroFile().isDeviceInfoSendFinished()); }, 1},
        {[&] { file.setIs2DayLoginUser(0); }, "setIntForKey,Is2DayLoginUser,0",
         [] { return KestroFile().getIs2DayLoginUser(); }, 0},
        {[&] { file.setIsEUCountryState(1); }, "setIntForKey,IsEUCountryState,1",
         [] { return KestroFile().getIsEUCountryState(); }, 1},
    };
    for (const auto& test : cases) {
        // Drops the calls of the previous row's read, so that the last call recorded below can
        // only come from this row's write.
        calls();
        test.write();
        // Only the last call is compared, because a setter may ask the platform for something
        // before it stores the value.
        EXPECT_EQ(calls().back(), std::string("platform.") + test.line);
        EXPECT_EQ(test.read(), test.result) << test.line;
    }
}

// Questions still open need answers of their own, since 0 and 1 are both real decisions: the
// statistics states start at -1 and the two-day login at -2. Code that treats these as plain
// switches would take "not decided" for yes.
TEST_F(KestroFileTest, KnowsWhatIsNotDecided) {
    KestroFile file;
    EXPECT_EQ(file.getLevelStatisticsUserState(), -1);
    EXPECT_EQ(file.getGTStatisticsUserState(), -1);
    EXPECT_EQ(file.getIs2DayLoginUser(), -2);
    EXPECT_TRUE(file.getFirstLevelState(1, 2, 3));
    EXPECT_EQ(file.getAdPackageSet(), "");
}

TEST_F(KestroFileTest, OnlyRaisesTheHighestLevel) {
    store.setIntForKey("CurMaxLevel", 7);
    KestroFile file;
    // The object has not read the level yet, so setMaxLevel() itself has to fetch the stored 7
    // before it compares. Otherwise 5 would overwrite it.
    file.setMaxLevel(5);
    EXPECT_EQ(file.getMaxLevel(), 7);
    calls();
    // An equal level is no rise and must not cause any platform call. The record was emptied just
    // before, so even a read would show.
    file.setMaxLevel(7);
    EXPECT_TRUE(calls().empty());
    file.setMaxLevel(8);
    EXPECT_EQ(KestroFile().getMaxLevel(), 8);
}

TEST_F(KestroFileTest, ListsEachPackageOnce) {
    // The stored text is not a JSON list. It counts as an empty one, and the first package added
    // starts a new list in its place.
    store.setStringForKey("KestroAdPackageSet", "damaged");
    KestroFile file;
    // The repeated "a.b" is left out, and the quote in the second name must come back escaped,
    // since the set is handed on as JSON text.
    for (const char* name : {"a.b", "c\"d", "a.b"}) file.addAdPackage(name);
    EXPECT_EQ(file.getAdPackageSet(), R"(["a.b", "c\"d"])");
    file.setAdDataArrayString("20", "[1]");
    EXPECT_EQ(file.getAdDataArrayString("20"), "[1]");
    // The getter returns plain text, but the store holds it in the scrambled form that
    // KestroTool::decrypt() undoes. The first argument, "20", stands in front of the key.
    EXPECT_EQ(KestroTool::getInstance()->decrypt(store.getStringForKey("20KestroAdDataArrayString")), "[1]");
}

// The count is planted and read in UserStore, not in the platform's store. One object adds the
// crash, and another, made afterwards, must find 2 + 1 = 3.
TEST_F(KestroFileTest, CountsCrashesInTheEngineStore) {
    engine::UserStore::getInstance()->setInt("QXCrashTimes", 2);
    KestroFile().addCrashRecord();
    EXPECT_EQ(KestroFile().getCrashTimes(), 3);
}

TEST_F(KestroFileTest, TellsJavaWhetherThereIsADeviceId) {
    KestroFile::getInstance();
    EXPECT_EQ(send("CallNative.nativeIsKestroHasDeviceId"), "false");
    KestroFile::getInstance()->setDeviceId("d");
    EXPECT_EQ(send("CallNative.nativeIsKestroHasDeviceId"), "true");
    // The shared instance outlives this test, so its id is emptied again for the tests that
    // follow.
    KestroFile::getInstance()->setDeviceId("");
}
