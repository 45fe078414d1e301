#include "sdk/ads/worth/AdTimeCountUtils.h"

#include "engine/files/UserStore.h"
#include "platform/jni/JavaTest.h"
#include "sdk/core/SetClock.h"

using ad::AdTimeCountUtils;

class AdTimeCountUtilsTest : public JavaTest {
protected:
    AdTimeCountUtilsTest() {
        engine::UserStore::getInstance()->remove("AdTimeCountUtils_InGameTimeTotal_savekey");
        AdTimeCountUtils::destroyInstance();
    }
    ~AdTimeCountUtilsTest() override { AdTimeCountUtils::destroyInstance(); }

    static AdTimeCountUtils& times() { return *AdTimeCountUtils::getInstance(); }

    SetClock clock{1700000000};
};

TEST_F(AdTimeCountUtilsTest, CountsTheTimeInFront) {
    EXPECT_EQ(times().getInGameTimeTotalNow(), 0);
    clock.now += 40;
    times().onAppPause();
    clock.now += 1000;
    times().onAppResume();
    clock.now += 2;
    times().onAppResume();
    EXPECT_EQ(times().getInGameTimeTotal(), 40);
    EXPECT_EQ(times().getInGameTimeTotalNow(), 42);

    AdTimeCountUtils::destroyInstance();
    EXPECT_EQ(times().getInGameTimeTotalNow(), 40);
    times().addInGameTimeTotal(5);
    EXPECT_EQ(times().getInGameTimeTotalNow(), 45);

    clock.now -= 3600;  // the player has set it back
    times().onAppPause();
    EXPECT_EQ(times().getInGameTimeTotal(), 45);
}

TEST_F(AdTimeCountUtilsTest, KnowsTheLastLevelAndTheLastBanner) {
    const auto play = [this](double seconds) {
        times().setLevelStartTime();
        clock.now += seconds;
        times().countLevelStartTime();
        return times().getLastLevelTime();
    };
    EXPECT_EQ(play(5), 30);
    EXPECT_EQ(play(6), 6);
    EXPECT_EQ(play(5), 6);

    EXPECT_EQ(times().getFacebookShowTime(), 9999999);
    times().setFacebookShowTime(true);
    clock.now += 7;
    EXPECT_EQ(times().getFacebookShowTime(), 7);
    times().setFacebookShowTime(false);
    EXPECT_EQ(times().getFacebookShowTime(), 9999999);
}
