/*
 * Checks which analytics events reach the Java side, and with which properties, for a given event
 * file. The fixture writes that file, clears what earlier runs stored, plugs in fixed ad facts and
 * initializes a builder. A test then calls the builder and compares the recorded calls, mostly as
 * whole JSON texts, whose keys json11 writes in sorted order. The user store, the ad facts and the
 * flow log are shared by the whole process, so their state has to be set or cleared before it is
 * relied on.
 */
#include "sdk/analytics/ZubGoogleAnalytics.h"

#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"
#include "sdk/analytics/AdFacts.h"
#include "sdk/analytics/AdFlowLogHandle.h"
#include "sdk/analytics/SentEvents.h"
#include "sdk/core/AdSettings.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/SetClock.h"

using json11::Json;
using Names = std::vector<std::string>;
using Builder = zubAnalytics::ZubGoogleAnalytics;
using zubAnalytics::ANA_LOG_EVENT_TYPE;

// Most properties that the SDK adds to each event are switched off, so that the tests see what is told.
constexpr char eventFile[] = R"({
    "base_properties": ["mediation", 5],
    "activated": {
        "ANA_kRegistUser": true, "ANA_kUpdateUser": true, "ANA_kAppStart": true, "ANA_kAppOnResume": true,
        "ANA_kAppOnPause": null, "ANA_kGotIP": 1, "ANA_kUpdateCountry": true, "ANA_kGotUserIDFA": true,
        "ANA_kLevelEnd": true, "ANA_kAdShow": ["ad_id", "ecpm", "flow_0"], "ANA_kAdClick": [],
        "ANA_kAdSourceGot": ["sub_channel_from", "price"], "ANA_kZubAdRequestEnd": true, "AdShowFail": true,
        "ANA_kInternalAdConfig": true, "ANA_GetRvReward": true, "ANA_Consume": true,
        "filtered": true, "trimmed": ["b", "zubctm_c"]
    }
})";

class ZubGoogleAnalyticsTest : public EventTest {
protected:
    ZubGoogleAnalyticsTest() {
        engine::FileUtils& files = *engine::FileUtils::getInstance();
        files.setSearchPaths({files.baseWritablePath()});
        // The builder member exists before this body runs, so the files and stores are prepared
        // first and _init() comes after them. The file has odd values on purpose: the 5 among the
        // base properties adds nothing, and events set to 1 or null are sent like those set to
        // true.
        files.writeText(eventFile, files.baseWritablePath() + "sdk_event.json");
        files.writeText("version = 3", files.baseWritablePath() + "app.txt");
        ad::AdSettings::_mediation = "m";
        // Values stored by an earlier test would make the same address, country or id look
        // unchanged and keep the event from being sent.
        for (const char* key : {"ana20201231_k2cou", "onGotIPAndServerTime_ZubANAEventLog",
                                "zubAnalytics_saveUserIdfa", "diu_did_21038"}) {
            engine::UserStore::getInstance()->remove(key);
        }
        KestroFile::getInstance()->setDeviceId("");
        // These fixed answers come back in the expected texts, such as "NO" as the country. The
        // destructor clears them for later tests.
        AdFacts::current() = {.getOtherIdx = [](ad::AdShowType) { return "7_8_3"; },
                              .isNewSession = [] { return true; },
                              .knownCountry = [] { return "NO"; },
                              .getAdShowInfoInMins =
                                  [] {
                                      return Builder::Texts{{"v_count", "2"}};
                                  }};
        builder._init();
        // Drops the events of _init(), so that a test sees only its own.
        calls();
    }
    ~ZubGoogleAnalyticsTest() override { AdFacts::current() = {}; }

    // The stored number of sent events, which must not rise for an event that is held back.
    static int eventCount() { return engine::UserStore::getInstance()->getInt("ana20201231_logindex"); }

    Builder builder;
};

TEST_F(ZubGoogleAnalyticsTest, RegistersThePlayerOnce) {
    // Plays one start of the app with a new builder. The fixture has already registered the
    // player, so a first start needs the stored key removed.
    const auto run = [](bool isFirst) {
        if (isFirst) engine::UserStore::getInstance()->remove("ana20201231_k1reg");
        Builder next;
        next._init();
        return sent();
    };
    engine::UserStore::getInstance()->remove("kAppStartTimesKey");
    answer("platform.getTotalMemory", "4000");
    std::vector<SentEvent> events = run(true);
    ASSERT_EQ(events.size(), 3u);
    EXPECT_EQ(events[0].name, "ANA_kRegistUser");
    EXPECT_EQ(events[0].properties.dump(),
              R"({"device_memory": 4000, "first_version": 129, "mediation": "m"})");
    // This event goes out although the file does not name it, unlike the level start in
    // SendsAndTrimsWhatTheFileSays.
    EXPECT_EQ(events[1].name, "ANA_AdWorth001_kLoginDays_230601");
    EXPECT_EQ(events[1].properties["currency"], Json("USD"));
    // This is 0.01f widened to double, so a plain 0.01 would not be equal.
    EXPECT_EQ(events[1].properties["value"], Json(0.009999999776482582));
    EXPECT_EQ(events[2].name, "ANA_kAppStart");
    EXPECT_EQ(events[2].properties["app_start_time"], Json(1));

    events = run(false);
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0].properties["app_start_time"], Json(2));

    // The key is removed again, but with another app version the player is told as updated and not
    // as new.
    answer("platform.getAppVersion", "130");
    events = run(true);
    ASSERT_EQ(events.size(), 2u);
    EXPECT_EQ(events[0].name, "ANA_kUpdateUser");
}

TEST_F(ZubGoogleAnalyticsTest, IsSilentOnListedDevices) {
    KestroFile::getInstance()->setDeviceId("listed");
    Builder::addAnalyticsBlacklist("listed");
    engine::UserStore::getInstance()->remove("ana20201231_k1reg");
    Builder listed;
    listed._init();
    // Registration is still told from a listed device, while ANA_kAppStart, which the file
    // switches on, is not.
    EXPECT_EQ(sentNames(), Names({"ANA_kRegistUser", "ANA_AdWorth001_kLoginDays_230601"}));
    const int count = eventCount();
    listed.onAppResume();
    listed.onZubANACustomEvent("any", Builder::Texts{});
    EXPECT_EQ(sentNames(), Names());
    EXPECT_EQ(eventCount(), count);
}

TEST_F(ZubGoogleAnalyticsTest, MeasuresSessions) {
    SetClock clock(1700000000);
    builder.onAppResume();
    // Session times are cut to whole seconds, so 2.999 is told as 2.
    clock.now += 2.999;
    calls();
    builder.onAppPause();
    EXPECT_EQ(sentText(), R"(ANA_kAppOnPause {"mediation": "m", "session_time": 2})");
    clock.now -= 3600;  // the player has set it back
    // The clock now stands 3597.001 seconds before the resume, and a negative time is told as 0.
    builder.onAppPause();
    EXPECT_EQ(sentText(), R"(ANA_kAppOnPause {"mediation": "m", "session_time": 0})");
}

TEST_F(ZubGoogleAnalyticsTest, ReportsWhereThePlayerIsWhenThatChanges) {
    // An empty address sends nothing, but an empty country does, since none was stored before it.
    builder.onGotIPAndServerTime("", 0);
    builder.onAdWorthCountryGot("");
    EXPECT_EQ(sentText(), R"(ANA_kUpdateCountry {"country": "", "mediation": "m"})");
    // The first round changes all three values, the country from "" to "NO". The second repeats
    // them and has to stay silent.
    for (int i = 0; i < 2; ++i) {
        builder.onGotIPAndServerTime("1.2.3.4", 5);
        builder.onAdWorthCountryGot("NO");
        builder.onGotUserIDFA("id");
        EXPECT_EQ(sentNames(),
                  i == 0 ? Names({"ANA_kGotIP", "ANA_kUpdateCountry", "ANA_kGotUserIDFA"}) : Names());
    }
}

TEST_F(ZubGoogleAnalyticsTest, NamesEventsByNumber) {
    const auto name = [](int type) {
        return Builder::_getEventNameWithEventType(static_cast<ANA_LOG_EVENT_TYPE>(type));
    };
    // The numbers of the events are fixed by this check: a type inserted before 137 would shift
    // the names.
    EXPECT_EQ(name(137), "ANA_AdWorth001_kLoginDays_Time_14Day");
    EXPECT_EQ(name(140), "ANA_kUnknown");
}

TEST_F(ZubGoogleAnalyticsTest, SendsAndTrimsWhatTheFileSays) {
    const int count = eventCount();
    builder.onLevelStart(5);  // not named there
    EXPECT_EQ(sentText(), "0 events");
    EXPECT_EQ(eventCount(), count);
    // An empty list in the file still sends the event but lets none of its own properties through,
    // so only the base property is left.
    builder.onAdClicked("id");
    EXPECT_EQ(sentText(), R"(ANA_kAdClick {"mediation": "m"})");
    EXPECT_EQ(eventCount(), count + 1);

    // Lists count for all events, base properties stay and do not replace.
    builder.sendRFcEvent("trimmed", {{"a", 1}, {"b", 2}, {"mediation", "own"}});
    // The list names only b, so a is dropped. The event's own mediation stays although the list
    // lacks it, and it wins over the base value "m".
    EXPECT_EQ(sentText(), R"(trimmed {"b": 2, "mediation": "own"})");
    // sendRFcEvent() also sends names that the file lacks, and without a list nothing is trimmed.
    builder.sendRFcEvent("unnamed", {{"a", 1}});
    EXPECT_EQ(sentText(), R"(unnamed {"a": 1, "mediation": "m"})");
}

TEST_F(ZubGoogleAnalyticsTest, ReportsAdsWithTheirFlow) {
    ad::AdFlowLogHandle::setFlowLogMode(true);
    const auto note = [](int state) {
        ad::AdFlowLogHandle::share(ad::AdShowType::INTERSTITIAL)
            ->addAdStateInfo("x", ad::AdType_Interstitial_Unity, static_cast<ad::AdFlowLogState>(state));
    };
    // The flow log of interstitials is shared, so states noted earlier would show up in flow_0.
    ad::AdFlowLogHandle::share(ad::AdShowType::INTERSTITIAL)->clearInfo();
    note(4);
    note(5);
    // The worth is told times 1000 and cut to a whole number: 0.0015 gives 1.5 and then 1.
    builder.onAdShow("x", 0.0015f, ad::AdType_Interstitial_Unity, "unity", "After", "");
    EXPECT_EQ(sentText(),
              R"(ANA_kAdShow {"ad_id": "x", "ecpm": 1, "flow_0": "4_105_-1*5_105_-1", "mediation": "m"})");

    // The show has used up states 4 and 5, so the failure tells only this one.
    note(6);
    builder.onAdShowFailed(ad::AdShowType::INTERSTITIAL, "no_network");
    const std::vector<SentEvent> events = sent();
    ASSERT_EQ(events.size(), 1u);
    const Json& properties = events[0].properties;
    EXPECT_EQ(properties["zubctm_ad_show_type"], Json("inter"));
    EXPECT_EQ(properties["zubctm_fail_type"], Json("no_network"));
    EXPECT_EQ(properties["zubctm_session_changed"], Json(true));
    EXPECT_EQ(properties["zubctm_flow_0"], Json("6_105_-1"));
    EXPECT_EQ(properties["zubctm_other_idx"], Json("7_8_3"));
    ad::AdFlowLogHandle::setFlowLogMode(false);
}

TEST_F(ZubGoogleAnalyticsTest, ReportsWhatAdsAreWorth) {
    // Texts are cut to 98 bytes here, and the price of 2.5 is told times 1000.
    builder.onAdSourceGot("", "", std::string(120, 'x'), "", "", 2.5f, "", "");
    EXPECT_EQ(sentText(), R"(ANA_kAdSourceGot {"mediation": "m", "price": 2500, "sub_channel_from": ")" +
                              std::string(98, 'x') + "\"}");
    // The last character takes three bytes in UTF-8, 100 in all. A cut at 98 would leave one byte
    // of it, so it has to go as a whole.
    builder.onAdSourceGot("", "", std::string(97, 'x') + "\u5b57", "", "", 0, "", "");
    EXPECT_TRUE(sentText().ends_with("x\"}")) << "no half letter";
    // The known country replaces the one that the caller gives.
    builder.onAdRequestEnd({{"a", "b"}, {"country", "XX"}});
    EXPECT_EQ(sentText(), R"(ANA_kZubAdRequestEnd {"a": "b", "country": "NO", "mediation": "m"})");
    builder.onZubAnalyticsEventNoParam("any");
    EXPECT_EQ(sentText(), R"(any {"event_type_int": 94, "mediation": "m"})");
    // This name alone of the two also gets the facts from getAdShowInfoInMins.
    builder.onZubAnalyticsEventNoParam("ANA_kZubGeneralEvent_5Mins_Ad_Shows");
    EXPECT_EQ(
        sentText(),
        R"(ANA_kZubGeneralEvent_5Mins_Ad_Shows {"event_type_int": 94, "mediation": "m", "v_count": "2"})");
}

TEST_F(ZubGoogleAnalyticsTest, ReportsLevelsHouseAdsAndPurchases) {
    // The caller's own level_id wins over the number 5, and a failed level is told without its
    // moves.
    builder.onLevelEnd(5, Builder::ANA_LEVEL_END_TYPE::Failed, 60, 12, {{"level_id", "own"}});
    EXPECT_EQ(sentText(),
              R"(ANA_kLevelEnd {"end_type": 2, "level_id": "own", "level_time": 60, "mediation": "m"})");
    builder.onLevelEnd(5, Builder::ANA_LEVEL_END_TYPE::Won, 60, 12, {});
    EXPECT_EQ(
        sentText(),
        R"(ANA_kLevelEnd {"end_type": 1, "level_id": 5, "level_time": 60, "mediation": "m", "moves": 12})");
    // The type is read from the leading digits.
    builder.onGetInternalAdConfig("12abc", "x");
    EXPECT_EQ(sentText(), R"(ANA_kInternalAdConfig {"ad_id": "x", "mediation": "m", "type": 12})");
    builder.getReward(1, 2, {});
    EXPECT_EQ(sentText(), R"(ANA_GetRvReward {"level_id": 2, "mediation": "m", "timing": 1})");
    // The items travel as JSON text inside a string. Their keys are texts there, so "10" sorts
    // before "2".
    builder.consume(7, 3, 2, {{2, 5}, {10, 1}});
    EXPECT_EQ(sentText(), R"(ANA_Consume {"count": 3, "items": "{\"10\": 1, \"2\": 5}", "level_id": 2, )"
                          R"("mediation": "m", "sku": 7})");
}

TEST_F(ZubGoogleAnalyticsTest, PrefixesPropertiesOfCustomEvents) {
    builder._onZubANACustomEvent("filtered", Builder::Texts{{"crash_count", "1"}});
    EXPECT_EQ(sentText(), R"(filtered {"mediation": "m", "zubctm_crash_count": "1", )"
                          R"("zubctm_event_name": "ANA_kce_filtered", "zubctm_firstver": "129"})");
    // The method with the underscore holds back names that the file lacks; the one without it,
    // used below, sends them.
    builder._onZubANACustomEvent("unnamed", Builder::Texts{});
    EXPECT_EQ(sentText(), "0 events");
    // A firstver given by the caller stays and is not replaced by the added one.
    builder.onZubANACustomEvent("unnamed", Builder::Properties{{"firstver", 2.5}});
    EXPECT_EQ(
        sentText(),
        R"(unnamed {"mediation": "m", "zubctm_event_name": "ANA_kce_unnamed", "zubctm_firstver": 2.5})");
    // The list is applied after the prefix is added: b has become zubctm_b, which is not listed,
    // while zubctm_c is. The added event name and first version are trimmed as well.
    builder.onZubANACustomEvent("trimmed", Builder::Texts{{"b", ""}, {"c", ""}});
    EXPECT_EQ(sentText(), R"(trimmed {"mediation": "m", "zubctm_c": ""})");
}
