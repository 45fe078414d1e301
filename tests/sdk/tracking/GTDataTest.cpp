// What the tracker keeps, and how it is written.

#include "sdk/ads/shows/AdWorthDataUtils.h"
#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/tracking/GTDataUser.h"
#include "sdk/tracking/GTRecords.h"
#include "sdk/tracking/TrackingTest.h"

using namespace gtuser2;
using json11::Json;

// A day is 14 fields split by commas. The last three are lists, with entries split by bars and
// parts by stars, and N stands for an empty list. A day without use is empty text.
TEST(GTDataDayTest, IsOneLineOfText) {
    GTDataDay day;
    EXPECT_EQ(day.toJsonString(), "");
    day.isUsed = true;
    EXPECT_EQ(day.toJsonString(), "1,0,0,0,0,0,0,0,0.000,0,0,N,N,N");

    // Here 125 is the play time, and "13*2*55" is level 13 in finish state 2 after 55 seconds.
    const std::string text =
        "1,125,2,3,1,1,0,0,0.990,1,30,12*1*40|13*2*55|14*0*0,GameOver*3*3*2*1*0|Pause*1*0*1*0*1,11*1|14*0";
    day = GTDataDay::create(text);
    EXPECT_EQ(day.gameTime, 125);
    EXPECT_EQ(day.levels[1].seconds, 55);
    EXPECT_EQ(day.placements["Pause"].houseAds, 1);
    EXPECT_EQ(day.toJsonString(), text);

    // One field short, so the whole line is refused and the day stays unused.
    EXPECT_EQ(GTDataDay::create("1,0,0,0,0,0,0,0,0.000,0,0,N,N").toJsonString(), "");
    // Missing parts of an entry are filled with zeros, as "5*1" becomes "5*1*0", and the empty
    // entries between bars are dropped.
    EXPECT_EQ(GTDataDay::create("1,0,0,0,0,0,0,0,0,0,0,5*1||,a||,7").toJsonString(),
              "1,0,0,0,0,0,0,0,0.000,0,0,5*1*0,a*0*0*0*0*0,7*0");
}

TEST(GTDataDayTest, CountsAdsByPage) {
    GTDataDay day;
    // Names lose the characters that split the text, so the first three calls count for "ab" as
    // well.
    day.shouldDisplayPlacement("a*b");
    day.netShouldDisplayPlacement("a|b");
    day.hasDisplayPlacement("a,b");
    day.clickPlacement("ab");
    day.kestroDisplayPlacement("ab");
    day.cancelDisplayPlacement("ab");
    // The first cancel takes the count from 1 to 0, the second leaves it there. Cancelling the
    // unknown "Z" adds an entry of zeros, which is sorted before "ab" because capitals come first.
    day.cancelDisplayPlacement("ab");
    day.cancelDisplayPlacement("Z");
    EXPECT_EQ(day.toJsonString(), "1,0,0,0,0,0,0,0,0.000,0,0,N,Z*0*0*0*0*0|ab*0*1*1*1*1,N");
}

using GTDataUserTest = TrackingTest;

TEST_F(GTDataUserTest, IsReadBackAsItWasStored) {
    GTDataUser user;
    user.init();
    EXPECT_EQ(user.firstLoginTime, noon);
    EXPECT_EQ(user.randomUUID, file.getRandomUUID());
    user.days[3] = GTDataDay::create("1,5,0,0,0,0,0,0,0.000,0,0,N,N,N");
    // An unused day is not written, so one day comes back and not two.
    user.days[4] = {};
    user.submitCounts[729] = 2;
    user.customInt(25) = -7;
    user.totalUseCount = 8;
    user.totalAdShow = 6;
    user.totalPay = 4.99f;
    user.dbg = "note";
    user.props = {{3, 10}};
    // The 7 is read back, but 18 returns as 0: the numbers from 18 on are worked out afresh from
    // the ad figures. Worth is given in thousandths, so 0.25 shows as 250 beside a count of 1.
    user.customIntDic = {{7, 1}, {18, 999}};
    ad::AdWorthStatistic::getInstance()->insertValueToMap(
        "gt", {"gt", ad::AdShowType::BANNER, ad::AdType_Banner_Admob, "admob", 1});
    // Ads counted by earlier tests would add to these sums, so both the stored values and the ones
    // in memory go.
    for (const char* const key :
         {"adwdu_213_adType", "adwdu_213_total", "adwdu_213_adType_adShow", "adwdu_213_total_adShow"}) {
        store.remove(key);
    }
    *ad::AdWorthDataUtils::getInstance() = {};
    ad::AdWorthDataUtils::getInstance()->addUserTotalAdWorthForAdType("gt", 0.25f);
    store.setText(userDataKey, user.toJsonString());

    // A first login made up anew would now be five seconds after noon and be noticed.
    clock.now += 5;
    GTDataUser next;
    next.init();
    EXPECT_EQ(next.firstLoginTime, noon);
    EXPECT_EQ(next.days.size(), 1u);
    EXPECT_EQ(next.days[3].gameTime, 5);
    EXPECT_EQ(next.submitCounts[729], 2);
    EXPECT_EQ(next.customInt(25), -7);
    EXPECT_EQ(next.totalUseCount, 8);
    EXPECT_EQ(next.totalAdShow, 6);
    EXPECT_EQ(next.totalPay, 4.99f);
    EXPECT_EQ(next.dbg, "note");
    EXPECT_EQ(next.props, user.props);
    EXPECT_EQ(next.getCustomIntsString(),
              "7:1|18:0|19:0|20:0|21:0|22:0|23:0|24:0|25:0|26:0|27:0|28:1|29:250|30:0|31:0|32:0|33:0|34:1|"
              "35:250|36:0|37:0|38:0|39:0|40:1|41:250|11101:1|21101:250");
}

TEST_F(GTDataUserTest, BeginsAnewWithADamagedRecord) {
    store.setText(userDataKey, "damaged");
    GTDataUser user;
    user.init();
    EXPECT_EQ(user.firstLoginTime, noon);
    // A record that can be read but has no first login gets one, and keeps its other values.
    store.setText(userDataKey, R"({"totalPayCount": 3})");
    user.init();
    EXPECT_EQ(user.firstLoginTime, noon);
    EXPECT_EQ(user.totalPayCount, 3);
    // Of two entries for prop 3 the first wins, and "7" has no number and is dropped. The short
    // list of submits leaves day 0 with a count of 0.
    store.setText(userDataKey, R"({"firstLoginTime": 9, "props": "3:10|3:20|7", "submit": "5,5"})");
    user.init();
    EXPECT_EQ(user.firstLoginTime, 9);
    EXPECT_EQ(user.getPropsString(), "3:10");
    EXPECT_EQ(user.submitCounts[0], 0);
}

using GTRecordsTest = TrackingTest;

TEST_F(GTRecordsTest, AreNumberedByKind) {
    answer("platform.getLocalTimeZoneHour", "8");
    GTDataProp prop{.pltid = 1, .pid = 2, .amount = 3, .gais = {4, 5}};
    // Props and purchases have counters of their own: two calls bring the prop to 2, while the
    // purchase starts at 1.
    prop.number();
    prop.number();
    GTDataPurchase purchase;
    purchase.amount = 1.99f;
    purchase.number();
    EXPECT_EQ(prop.ai, 2);
    EXPECT_EQ(purchase.ai, 1);

    const Json json = prop.toJson();
    EXPECT_EQ(json["pc"], Json(3));
    EXPECT_EQ(json["lth"], Json(8));
    EXPECT_EQ(json["pt"], Json(noon));
    EXPECT_EQ(json["randomUUID"], Json(file.getRandomUUID()));
    // Time, zone and id have to come from the record when it is read back, or a record sent later
    // would change.
    EXPECT_EQ(GTDataProp::create(json.dump())->toJson(), json);
    EXPECT_EQ(GTDataPurchase::create(purchase.toJson().dump())->amount, 1.99f);
    EXPECT_FALSE(GTDataProp::create("damaged"));
}
