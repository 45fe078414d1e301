/*
 * Checks how long the controller holds back a repeated send, and when it forgets earlier ones. The
 * first test passes all times in and needs no clock. The second relies on the first launch stored
 * by the fixture and on a clock that stands still, so that no time passes between a send and the
 * next check.
 */
#include "sdk/core/ServerSendController.h"

#include "SetClock.h"
#include "platform/jni/JavaTest.h"
#include "sdk/core/AdGlobalData.h"
#include "sdk/core/KestroFile.h"

class ServerSendControllerTest : public JavaTest {
protected:
    static constexpr int day = 86400;
    static constexpr int firstDay = 19676;

    ServerSendControllerTest() { KestroFile::getInstance()->setFirstLaunchSec(firstDay * day + 80000); }
};

TEST_F(ServerSendControllerTest, WaitsLongerOnLaterDays) {
    // Days 0 to 2 need no wait, days 3 to 5 need 300 seconds and later days 600. A day before the
    // first is refused, and a last send that lies in the future (-5000) holds nothing back.
    const struct {
        int day, passed;
        bool free;
    } cases[] = {{-1, 5000, false}, {0, 0, true},    {2, 0, true},     {3, 299, false},
                 {3, 300, true},    {5, 300, true},  {6, 300, false},  {6, 599, false},
                 {6, 600, true},    {99, 600, true}, {99, -5000, true}};
    for (const auto& test : cases) {
        const int now = (firstDay + test.day) * day + 40000;
        EXPECT_EQ(ServerSendController::getInstance()->isSendCheckOk(now - test.passed, 0, firstDay, now),
                  test.free)
            << test.day << " " << test.passed;
        // A last send of 0 stands for none, so even day -1 lets it through.
        EXPECT_TRUE(ServerSendController::getInstance()->isSendCheckOk(0, 0, firstDay, now));
    }
}

TEST_F(ServerSendControllerTest, ForgetsSendsOnAPauseWithoutAnAd) {
    auto& control = *ServerSendController::getInstance();
    const SetClock clock((firstDay + 10) * day);
    EXPECT_TRUE(control.isSendCheckOk(ServerSendController::Retained));
    control.onSendSuccess(ServerSendController::Retained);
    EXPECT_FALSE(control.isSendCheckOk(ServerSendController::Retained));
    // Each kind of send has a wait of its own.
    EXPECT_TRUE(control.isSendCheckOk(ServerSendController::Tracking));

    // While a video ad shows, the pause belongs to the ad and the sends stay remembered.
    ad::AdGlobalData::getInstance()->_isVideoShowing = true;
    control.resetAllOnPause();
    EXPECT_FALSE(control.isSendCheckOk(ServerSendController::Retained));
    ad::AdGlobalData::getInstance()->_isVideoShowing = false;
    control.resetAllOnPause();
    EXPECT_TRUE(control.isSendCheckOk(ServerSendController::Retained));
}
