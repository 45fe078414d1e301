/*
 * Tests how the tracker counts days, levels, ads, purchases and numbers of the game, keeps them as
 * one JSON record in the store, and uploads them. Tests move `clock.now` by hand and then read
 * either the stored record or the decrypted requests that reached the server. The `setup` in the
 * fixture makes noon the start of day 0, and a further `setup` stands for the next run of the
 * game. Tests about uploads call `startUploads` first, which sets the address and switches the
 * statistics on.
 */
#include "sdk/tracking/GTUser.h"

#include <random>

#include "AdSource/AdSourceUtils.h"
#include "json11/parseOrNull.h"
#include "sdk/tracking/TrackingTest.h"

using gtuser2::GTDataDay;
using gtuser2::GTUser;
using json11::Json;
using json11::parseOrNull;

class GTUserTest : public TrackingTest {
protected:
    GTUserTest() {
        server.answerWith([](const std::string&) { return packedAnswer(R"({"status": 1})"); });
        // The game was installed as version 129 and updated since.
        file.saveFirstVersionCode();
        // Has to follow the saving of the first version, or uploads would give 130 for "fst" as
        // well as for "lst".
        answer("platform.getAppVersion", "130");
        user.setup(4);
    }

    // Goes through the store and not through the fields of `user`, so what was counted but not
    // saved is noticed.
    Json stored() const { return parseOrNull(store.getText("user_data_gt_214_201")); }
    GTDataDay day(int index) const {
        return GTDataDay::create(stored()[std::to_string(index)].string_value());
    }

    void startUploads() {
        Servers::current().statistics = host();
        file.setGTStatisticsUser(true);
    }

    // What the server got so far, once there are so many uploads.
    Json upload(size_t count) { return sent("act=113&data=", count); }
    // Waits for `count` requests that begin with `start` and opens the last of them. A text that
    // cannot be read gives null, so the comparisons fail without a crash.
    Json sent(const std::string& start, size_t count) {
        return parseOrNull(GameToolNet::getInstance()->decrypt(waitFor(start, count)[count - 1]));
    }
    size_t uploads() { return reports("act=113&data=").size(); }
    // A request that has arrived is not yet one whose answer was handled. The stored count rises
    // with the answer, so tests wait for it before they move the clock on.
    bool waitForAcceptedUploads(int count) {
        return runFramesUntil(
            [&] { return store.getInt("user_date_gt_today_send_to_server_count") == count; });
    }

    GTUser& user = *GTUser::getInstance();
};

TEST_F(GTUserTest, CountsUsesAndPlayTime) {
    EXPECT_EQ(day(0).toJsonString(), "1,0,1,0,0,0,0,0,0.000,0,0,N,N,-1*0");
    clock.now += 50;
    user.onPause();
    EXPECT_EQ(user.getTodayGameTime(), 50);
    // 120 seconds away still belong to the same use, 121 begin a new one. Neither adds play time.
    clock.now += 120;
    user.onResume();
    EXPECT_EQ(user.getUserTotalUseCount(), 1);
    user.onPause();
    clock.now += 121;
    user.onResume();
    EXPECT_EQ(user.getUserTotalUseCount(), 2);
    clock.now += secondsADay;  // no play time: the clock was changed
    user.onPause();
    EXPECT_EQ(user.getTotalGameTime(), 50);
    // The day moves on although its play time was dropped, so two days count as used.
    EXPECT_EQ(user.getTodayIndex(), 1);
    EXPECT_EQ(user.getSomeDayUseCount(0), 2);
    EXPECT_EQ(user.getSomeDayGameTime(0), 50);
    EXPECT_EQ(user.getSomeDayGameTime(2), 0);
    EXPECT_EQ(user.getUserTotalUseDays(), 2);
    user.setup(4);  // the next run
    EXPECT_EQ(user.getTotalGameTime(), 50);
}

TEST_F(GTUserTest, FollowsLevels) {
    // Counts as a win, which makes two with level 12, but adds no entry to the levels of the day.
    user.addWinLevel(3, 0, {});  // not started
    user.addStartLevel(12);
    clock.now += 10;
    user.onPause();
    // The pause is left out of the time of the level: 10 seconds before and 10 after make 20.
    clock.now += 30;
    user.onResume();
    clock.now += 10;
    user.addWinLevel(12, 5, {});
    user.addStartLevel(13);
    // Counts as a failure of the day but must not end level 13, which is still running.
    user.addFailLevel(12, {});  // another one
    GTDataDay today = day(0);
    EXPECT_EQ(today.startCount, 2);
    EXPECT_EQ(today.winCount, 2);
    EXPECT_EQ(today.failCount, 1);
    ASSERT_EQ(today.levels.size(), 2u);
    EXPECT_EQ(today.levels[0].finishState, gtuser2::Won);
    EXPECT_EQ(today.levels[0].seconds, 20);
    EXPECT_EQ(today.levels[1].finishState, gtuser2::Running);
    EXPECT_TRUE(user.isOneDayUserLoginAndPlay(0));

    // Each start notes how the run before left its last level: "-1*0" if there was none, here 13
    // as interrupted. After the win and one more start the newest note says Won.
    user.setup(4);  // the next run
    EXPECT_EQ(day(0).interruptedLevels.back().lastLevel, 13);
    user.addWinLevel(13, 5, {});
    user.setup(4);
    EXPECT_EQ(day(0).interruptedLevels.back().finishState, gtuser2::Won);
}

TEST_F(GTUserTest, CountsAdsWithAndWithoutNetwork) {
    answer("platform.isNetworkAvailable", "false");
    user.shouldDisplayPlacement("Over");
    // A cancel without network takes nothing back, so "Over" reaches 1 + 1 = 2 in its first count.
    // With network the one for "Pause" brings 1 down to 0, while its second count stays at 1.
    user.cancelDisplayPlacement("Over");
    answer("platform.isNetworkAvailable", "true");
    user.shouldDisplayPlacement("Over");
    user.shouldDisplayPlacement("Pause");
    user.cancelDisplayPlacement("Pause");
    user.hasDisplayPlacement("Over", true, "unit");
    user.clickPlacement("Over");
    EXPECT_EQ(day(0).toJsonString(), "1,0,1,0,0,0,0,0,0.000,0,0,N,Over*2*1*1*1*1|Pause*0*1*0*0*0,-1*0");
    // The sums over the pages are 2 + 0 and 1 + 1; "Other" has no entry and adds nothing.
    EXPECT_EQ(user.getInterShouldShowCount({"Over", "Pause", "Other"}), std::pair(2, 2));
    EXPECT_EQ(stored()["totalAdShow"], Json(1));
}

TEST_F(GTUserTest, KeepsNumbersOfTheGame) {
    user.customInt(1, 10);
    // Out of range for this setter, so it reads as 0 below. In the same way `setCustomInt` takes
    // 22 but not 2.
    user.customInt(26, 10);
    user.setCustomInt(2, 10);
    user.setCustomInt(22, 11);
    user.QXInternalsetCustomInt(30, 10);
    user.setCustomIntAndNoAtOnceSendToServer(6, 12);
    // Adds to the number and does not replace it: 2 + 3 = 5.
    user.customInt5add(2);
    user.customInt5add(3);
    for (const auto& [number, value] :
         std::map<int, int>{{-1, 0}, {0, 0}, {1, 10}, {2, 0}, {5, 5}, {6, 12}, {22, 11}, {26, 0}, {101, 0}}) {
        EXPECT_EQ(user.getCustomInt(number), value) << number;
    }

    user.updateCustomIntDic(7, 0);
    // A value of 0 is not kept, so 8 is missing between 7 and 18 in the stored text.
    user.updateCustomIntDic({{7, 3}, {8, 0}});
    // Nine gems gained less five spent leave 4. The total gained stays at 9, and the 5 go to the
    // costs of the day.
    user.userGotGem(9);
    user.userAlterGem(-5);
    user.userAlterGem(0);
    // The quote is dropped before the note is stored.
    user.dbgInfo("a'b");
    user.appendDbgInfo("c");
    const Json data = stored();
    EXPECT_TRUE(data["customInts"].string_value().starts_with("7:3|18:"));
    EXPECT_EQ(data["gemCount"], Json(4));
    EXPECT_EQ(user.getUserTotalGotGems(), 9);
    EXPECT_EQ(day(0).costGem, 5);
    EXPECT_EQ(data["dbg"], Json("abc"));
}

TEST_F(GTUserTest, TracksTwoYears) {
    // Days 0 to 729 have an index. Day 730 and times before the first login give -1, and what is
    // counted then, like the number 3 below, is not kept.
    clock.now = noon + 729.0 * secondsADay;
    EXPECT_EQ(user.getTodayIndex(), 729);
    clock.now += secondsADay;
    user.addStartLevel(1);
    user.customInt(3, 5);
    EXPECT_EQ(user.getTodayIndex(), -1);
    EXPECT_EQ(user.getCustomInt(3), 0);
    clock.now = noon - secondsADay;
    EXPECT_EQ(user.getTodayIndex(), -1);
}

TEST_F(GTUserTest, UploadsTheDaysThatTheServerHasNotHadOftenEnough) {
    startUploads();
    adsource::AdSourceUtils::getInstance()->debugSetAdSource({.channel = "channel"});
    AdNotices::current().getSumOfTheDailyValue = [] { return 0.5f; };
    // A change of a number starts an upload by itself, without `packToServer`.
    user.customInt(1, 99);
    Json first = upload(1);
    EXPECT_EQ(first["days"], Json(Json::object{{"0", "1,0,1,0,0,0,0,0,0.000,0,0,N,N,-1*0"}}));
    EXPECT_EQ(first["channel"], Json("channel"));
    // The daily value of 0.5 in thousandths takes the place of the 99 set above.
    EXPECT_EQ(first["ci1"], Json(500));
    EXPECT_EQ(first["fst"], Json(129));
    EXPECT_EQ(first["lst"], Json(130));
    EXPECT_EQ(first["pck"], Json("a.b"));
    EXPECT_EQ(first["up"], Json(4));
    EXPECT_EQ(first["v"], Json(203));
    EXPECT_EQ(first.object_items().size(), 55u);
    EXPECT_TRUE(waitForAcceptedUploads(1));

    // Day 0 counts as sent after three later days on which the server took it.
    for (int today = 1; today <= 5; ++today) {
        const bool isRefused = today == 2;
        // Captured by value, because the server keeps the function beyond this pass of the loop.
        server.answerWith([isRefused](const std::string&) {
            return packedAnswer(isRefused ? R"({"status": 0})" : R"({"status": 1})");
        });
        clock.now += secondsADay;
        user.packToServer();
        const Json days = upload(static_cast<size_t>(today) + 1)["days"];
        EXPECT_EQ(days.object_items().contains("0"), today < 5) << today;
        if (isRefused) {
            // A refusal does not raise the count of accepted uploads, so there is nothing to wait
            // for in the store.
            endReports();
            continue;
        }
        // The count is for today alone, so it is 1 again and not the sum of the days.
        EXPECT_TRUE(waitForAcceptedUploads(1));
        user.packToServer();  // too soon
    }
    // The first upload and one for each of the five days; the repeated calls added none.
    EXPECT_EQ(uploads(), 6u);

    // The last upload now lies in the future. That must not hold back the next one until the clock
    // has caught up.
    clock.now -= secondsADay;  // it was ahead
    user.packToServer();
    upload(7);

    // With the statistics off, numbers are still stored but no longer sent, although enough time
    // has passed for an upload.
    file.setGTStatisticsUser(false);
    clock.now += 1000;
    user.customInt(1, 98);
    EXPECT_EQ(stored()["customInt1"], Json(98));
    EXPECT_EQ(uploads(), 7u);
}

// Servers do not take addresses of more than 8 KB.
TEST_F(GTUserTest, SendsManyDaysInSeveralUploads) {
    // Day 1 gets 1000 levels and is too long for an upload of its own. It has to be passed over
    // without blocking the days after it.
    constexpr int today = 600, tooLong = 1;
    Json::object data = stored().object_items();
    // Random digits pack badly, so the size limit is really reached; the fixed seed makes each run
    // the same.
    std::mt19937 random(1);
    for (int day = 0; day < today; ++day) {
        std::string levels;
        for (int i = 0; i < (day == tooLong ? 1000 : 10); ++i)
            levels += std::to_string(random() % 1000) + "*1*9|";
        data[std::to_string(day)] = "1,9,1,0,0,0,0,0,0.000,0,0," + levels + ",N,N";
    }
    std::string notes;
    while (notes.size() < 15000) notes += "|" + std::to_string(random()) + "*1";
    data["dbg"] = notes;
    store.setText("user_data_gt_214_201", Json(data).dump());
    clock.now = noon + double{today} * secondsADay;
    // Reads the record that was written to the store behind the tracker's back.
    user.setup(4);
    startUploads();
    user.packToServer();
    Json::object first = upload(1)["days"].object_items();
    EXPECT_LE(reports("act=113&data=")[0].size(), 8000u);
    const std::string sentNotes = upload(1)["dbg"].string_value();
    // The notes are cut to fit, but between two entries: what was sent ends in "*1", and a bar
    // follows it in the full text.
    EXPECT_TRUE(notes.starts_with(sentNotes + "|") && sentNotes.ends_with("*1")) << sentNotes;
    EXPECT_EQ(first.count("0") + first.count("2") + first.count("600"), 3u);

    EXPECT_TRUE(waitForAcceptedUploads(1));
    // Long enough after the first upload for another one on the same day.
    clock.now += 700;
    user.packToServer();
    // Today goes along with each of the two uploads, so it is taken out before checking that no
    // other day is sent twice.
    first.erase("600");
    const Json second = upload(2)["days"];
    for (const auto& [day, text] : second.object_items()) EXPECT_EQ(first.count(day), 0u) << day;
}

TEST_F(GTUserTest, SendsQuickChangesTogether) {
    startUploads();
    // Changes are gathered for a short while and go out as one upload, in which 3 has replaced the
    // 1 set first.
    user.setCustomInt3(1);
    user.setCustomInt4(2);
    user.setCustomInt3(3);
    frame(0.02);
    frame(0.02);
    const Json sent = upload(1);
    EXPECT_EQ(sent["ci3"], Json(3));
    EXPECT_EQ(sent["ci4"], Json(2));
    EXPECT_TRUE(waitForAcceptedUploads(1));
    EXPECT_EQ(uploads(), 1u);
}

TEST_F(GTUserTest, ReportsPurchasesAndProps) {
    startUploads();
    const std::string props = "act=111&data=", purchases = "act=114&data=";
    const char* const unsentProps = "user_data_gt_unsendList_prop_202";
    const char* const unsentPurchases = "user_data_gt_unsendList_purchase_203";
    file.setCurLevel(8);
    // Both answers mean that nothing was taken: the purchases get status 0, and the props get
    // status 1 but with a "timeout" inside. Both lists have to stay in the store.
    server.answerWith([purchases](const std::string& request) {
        const bool isPurchase = request.find(purchases) != request.npos;
        return packedAnswer(isPurchase ? R"({"status": 0})"
                                       : R"({"status": 1, "data": {"info": "timeout"}})");
    });
    // The two props gained become records 1 and 2, and the purchase names them in "gais". Its
    // "firstPayLv" is the level set in `file`, not the 4 passed here.
    user.purchase(1, 50, 4.99f, 4, {{7, 2}, {9, 1}}, 6, 7);
    const Json purchase = sent(purchases, 1)["props"][0];
    EXPECT_EQ(purchase["gais"], Json(Json::array{1, 2}));
    EXPECT_EQ(purchase["pid"], Json(50));
    EXPECT_EQ(purchase["lsl"], Json(4));
    EXPECT_EQ(sent(props, 1)["props"].array_items().size(), 2u);
    EXPECT_EQ(stored()["props"], Json("7:2|9:1"));
    EXPECT_EQ(stored()["firstPayLv"], Json(8));
    EXPECT_EQ(user.getUserTotalPayCount(), 1);
    endReports();
    EXPECT_EQ(parseOrNull(store.getText(unsentProps)).array_items().size(), 2u);
    EXPECT_EQ(parseOrNull(store.getText(unsentPurchases)).array_items().size(), 1u);

    // What waits goes along. The reply is about no other records.
    server.answerWith([](const std::string&) { return packedAnswer(R"({"status": 1})"); });
    user.updatePropNum(1, 7, 1, 4, {{3, 1}}, 6, 7);
    const Json list = sent(props, 2)["props"];
    // Two records that waited and two new ones. The last names number 3, the record made just
    // before it.
    ASSERT_EQ(list.array_items().size(), 4u);
    EXPECT_EQ(list[3]["gais"], Json(Json::array{3}));
    const Json other = Json::object{{"ai", 99}};
    // Record 99 joins the list while the upload is on its way, in between two that were sent. The
    // answer may remove just the records that went with it, whatever their place.
    store.setText(unsentProps, Json(Json::array{list[0], other, list[1]}).dump());
    EXPECT_TRUE(
        runFramesUntil([&] { return store.getText(unsentProps) == Json(Json::array{other}).dump(); }));
}

TEST_F(GTUserTest, SendsNothingFromListedDevices) {
    file.setDeviceId("listed");
    user.addStatisticsBlacklist("listed");
    // The list is looked at on start: `setup` finds the device on it and sets the stored user
    // state to 0.
    user.setup(4);
    EXPECT_TRUE(user.isInStatisticsBlacklist());
    EXPECT_EQ(file.getGTStatisticsUserState(), 0);
    // Later tests must not start with a listed device, so the id is taken back here and in the
    // store.
    file.setDeviceId("");
    store.remove("diu_did_21038");
}
