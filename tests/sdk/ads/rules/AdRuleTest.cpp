/*
 * Checks how AdRule picks a group from ad_rule.json and answers from its rule sets: the lowest
 * price, the unit of a bidding pool, and whether ads may be loaded or shown. Cases write the file
 * first and then create an AdRule, which reads it at once. The store keeps the name of the last
 * group, and the shown ads and the clock supply the numbers that conditions and prices depend on.
 */
#include "sdk/ads/rules/AdRule.h"

#include "PlayerTest.h"
#include "sdk/ads/worth/AdWorthUtils.h"

using namespace ad;

class AdRuleTest : public PlayerTest {
protected:
    // A group name left in the store would hide the change that the first AdRule of a case has to
    // report.
    AdRuleTest() { store.remove("ad_rule_group"); }

    // For everybody, with these sets of rules.
    static void writeRules(const std::string& ruleSets, const std::string& pool = "[]") {
        // The set "missing" is written by no case, so each of them also checks that an unknown
        // name is passed over.
        writeFile("ad_rule.json", R"({
            "version": "1", "global_config": {"bidding_pool": )" +
                                      pool + R"(},
            "groups": [{"name": "all", "ruleSets": ["a", "missing", "b"], "condition": {}}],
            "ruleSet": )" + ruleSets + "}");
    }

    static constexpr AdShowType inter = AdShowType::INTERSTITIAL, video = AdShowType::VIDEO;
    static constexpr AdType admob = AdType_Interstitial_Admob, facebook = AdType_Interstitial_Facebook_Bid;
};

TEST_F(AdRuleTest, TheFirstGroupThatFitsHolds) {
    writeFile("ad_rule.json", R"({
        "version": "7",
        "groups": [
            {"name": "late", "ruleSets": ["high"],
             "condition": {"type": "inter_show_count", "operator": "GE", "value": 1}},
            {"name": "early", "ruleSets": ["low", "low"], "condition": {}},
            {"name": "never", "ruleSets": [], "condition": {}}
        ],
        "global_config": {"bidding_pool": []},
        "ruleSet": {
            "low": {"BoundPrice": [{"type": "ActiveDayFix", "target": {"adType": "AdType_Interstitial_Admob"},
                                    "value": [{"activeDay": 0, "bound": 2}]}]},
            "high": {"BoundPrice": [{"type": "ActiveDayFix", "target": {"adType": "AdType_Interstitial_Admob"},
                                     "value": [{"activeDay": 0, "bound": 5}]}]}
        }
    })");
    // No interstitial has been shown, so "late" does not fit yet. "early" and "never" both do, and
    // the earlier one holds. Its set is named twice and is listed twice.
    AdRule rule;
    EXPECT_EQ(rule.getVersion(), "7");
    EXPECT_EQ(rule.getGroupName(), "early");
    EXPECT_EQ(rule.getRuleSetNameStr(), "low,low,");
    EXPECT_EQ(rule.getBoundPrice(inter, admob, "x"), 2);
    const Texts events = eventsNamed("UpdateAdRuleGroup");
    ASSERT_EQ(events.size(), 1);
    EXPECT_NE(events[0].find(R"(bound_price_group": "early")"), std::string::npos) << events[0];

    // The stored name is the same as the one just found, so a second start reports nothing.
    AdRule nextRun;
    EXPECT_TRUE(eventsNamed("UpdateAdRuleGroup").empty());

    // The shown ad makes "late" fit, but the group stays until updateGroup() is called. Then the
    // lowest price goes from 2 to 5, and the change is reported and stored.
    show(1);
    EXPECT_EQ(rule.getGroupName(), "early");
    rule.updateGroup();
    EXPECT_EQ(rule.getGroupName(), "late");
    EXPECT_EQ(rule.getBoundPrice(inter, admob, "x"), 5);
    EXPECT_EQ(eventsNamed("UpdateAdRuleGroup").size(), 1);
    EXPECT_EQ(store.getText("ad_rule_group"), "late");

    writeFile("ad_rule.json", "damaged");
    // A damaged file clears the names, the version and the rules, so no price is asked and nothing
    // is stopped. The stored group remains.
    rule.init();
    EXPECT_EQ(rule.getGroupName() + rule.getRuleSetNameStr() + rule.getVersion(), "");
    EXPECT_EQ(rule.getBoundPrice(inter, admob, "x"), 0);
    EXPECT_FALSE(rule.stopPreload(inter, admob, "x") || rule.adShowTypeStopShow(inter));
    EXPECT_EQ(store.getText("ad_rule_group"), "late");
}

TEST_F(AdRuleTest, LowestPricesFollowTheMostExactTarget) {
    writeRules(R"({"a": {"BoundPrice": []}, "b": {"BoundPrice": [
        {"type": "ActiveDayFix", "target": {"adId": "x", "adType": "AdType_Video_Admob"}, "value": [
            {"activeDay": 0, "bound": 1}, {"activeDay": 3, "bound": 9}, {"activeDay": 3, "bound": 3},
            {"activeDay": 7, "bound": 7}]},
        {"type": "first_max_ratio", "target": {"adType": "AdType_Interstitial_Admob"},
         "ad_show_type": "INTERSTITIAL", "show_count": 2, "ratio": 0.5},
        {"type": "active_day_ratio", "target": {"adShowType": "INTERSTITIAL"},
         "ad_show_type": "INTERSTITIAL", "show_count": 3, "value": [{"activeDay": 1, "ratio": 2}]},
        {"type": "first_max_ratio", "target": {"adShowType": "BANNER"}, "show_count": 2, "ratio": 1},
        {"type": "unknown", "target": {"adShowType": "VIDEO"}},
        {"type": "ActiveDayFix", "target": {"adShowType": "video"}, "value": [{"activeDay": 0, "bound": 8}]}
    ]}})");
    AdRule rule;
    for (const float worth : {2.0f, 4.0f, 6.0f}) show(worth);
    // The target with the unit's id wins, even though its adType is another one. For 4 days the
    // entries for day 3 apply and the one for day 7 does not, and of the two for day 3 the later
    // counts: 3, not 9.
    EXPECT_EQ(rule.getBoundPrice(inter, admob, "x"), 3);  // on 4 days he played for ten minutes
    // The first two ads were worth 2 and 4, and half of the greater is 2. The third, worth 6, lies
    // beyond show_count and would have made it 3.
    EXPECT_EQ(rule.getBoundPrice(inter, admob, "y"), 2);
    // No rule names this type, so that of the show type applies: the three ads are worth 4 on
    // average, and twice that is 8.
    EXPECT_EQ(rule.getBoundPrice(inter, facebook, "y"), 8);
    // The banner rule lacks ad_show_type and so yields no price. For videos one rule has an
    // unknown type and the other spells the show type in small letters, so neither counts.
    EXPECT_EQ(rule.getBoundPrice(AdShowType::BANNER, AdType_Banner_Admob, "y"), 0);
    EXPECT_EQ(rule.getBoundPrice(video, AdType_Video_Admob, "y"), 0);
}

// Nobody pays for them, so any price would keep them away for good.
TEST_F(AdRuleTest, TheGamesOwnRulesAskNoPriceOfHouseAds) {
    // This is the rule file in the game's own assets, so a change of its prices shows up here.
    // After one ad worth 6 the price is a tenth of it, 0.6.
    writeFile("ad_rule.json", engine::FileUtils::getInstance()->readText("assets/res/ad_rule.json"));
    AdRule rule;
    show(6);
    EXPECT_FLOAT_EQ(rule.getBoundPrice(inter, admob, "x"), 0.6f);
    EXPECT_EQ(rule.getBoundPrice(inter, AdType_Native_Kestro, "x"), 0);
}

TEST_F(AdRuleTest, ABiddingPoolAllowsTheAdsOfItsLevels) {
    writeFile("ad_worth.json", R"({"bidder_default": {"DE": {"f2": 0.1, "f3": 20}}})");
    AdWorthUtils& worth = *AdWorthUtils::getInstance();
    worth._country = "DE";
    worth.refreshOnAdStrategyChanged();
    for (const char* const adId : {"f2", "f3"}) worth.setBid(adId, {facebook});
    writeRules(R"({"b": {
            "BiddingPool": {
                "AdType_Interstitial_Facebook_Bid": [
                    {"level": 1, "adid_type": "fixed", "adid": "own"},
                    {"level": 2, "adid_type": "biddingpool",
                     "bound": {"type": "ActiveDayFix", "value": [{"activeDay": 0, "bound": 1.9}]}},
                    {"level": 3, "adid_type": "biddingpool",
                     "bound": {"type": "ActiveDayFix", "value": [{"activeDay": 0, "bound": 2}]}},
                    {"level": 4, "adid_type": "biddingpool"}],
                "unknown": [{"level": 1, "adid_type": "fixed", "adid": "x"}]},
            "BoundPrice": [{"type": "ActiveDayFix", "target": {"adId": "f2"},
                            "value": [{"activeDay": 0, "bound": 1.95}]}]}})",
               R"([{"adType": "AdType_Interstitial_Facebook_Bid", "pool": {"f1": 0.5, "f2": 1}},
                   {"adType": "AdType_Interstitial_Facebook_Bid", "pool": {"f3": 2}}, {"adType": "x"}])");
    AdRule rule;
    // The unit with the highest pool price that is not above the given one is taken: 1.9 lies
    // between the 1 of f2 and the 2 of f3 and gives f2. f3 stands in a second entry for the same
    // type, so both entries have to be joined.
    const std::pair<float, std::string> choices[] = {{0.4f, ""}, {0.5f, "f1"}, {1.9f, "f2"}, {9, "f3"}};
    for (const auto& [price, adId] : choices) EXPECT_EQ(rule.getBiddingPoolAdId(facebook, price), adId);
    EXPECT_EQ(rule.getBiddingPoolAdId(admob, 9), "");

    // Level 1 names "own", the bound 1.9 of level 2 leads to f2, and the bound 2 of level 3 leads
    // to f3. No level arrives at f1, so it is not loaded, though only for the type that has the
    // pool.
    for (const char* const adId : {"own", "f2", "f3"}) EXPECT_FALSE(rule.stopPreload(inter, facebook, adId));
    EXPECT_TRUE(rule.stopPreload(inter, facebook, "f1"));
    EXPECT_FALSE(rule.stopPreload(inter, admob, "f1"));
    EXPECT_EQ(rule.getBoundPrice(inter, facebook, "own"), 0);
    // The highest of the known numbers holds. f2 has 0.1 from ad_worth.json, 1.9 from its level
    // and 1.95 from its own rule. f3 has 2 from its level and 20 from ad_worth.json.
    EXPECT_FLOAT_EQ(rule.getBoundPrice(inter, facebook, "f2"), 1.95f);
    EXPECT_EQ(rule.getBoundPrice(inter, facebook, "f3"), 20);
    EXPECT_EQ(rule.getFacebookBoundPrice(facebook, inter, "f3"), 20);
}

TEST_F(AdRuleTest, AdsAreNotLoadedOrNotShown) {
    // The three lists work on their own, and a match in one of them is enough. The 5 and the "?"
    // are no usable entries and must not spoil the others.
    const std::string stop =
        R"("StopPreload": {"adId": ["x", 5], "adType": ["AdType_Video_Admob", "?"], "adShowType": ["INTERSTITIAL"]})";
    writeRules("{\"a\": {" + stop + "}}");
    AdRule loading;
    EXPECT_TRUE(loading.stopPreload(video, AdType_Video_Unity, "x"));
    EXPECT_TRUE(loading.stopPreload(video, AdType_Video_Admob, "y"));
    EXPECT_TRUE(loading.stopPreload(inter, AdType_Unknown, ""));
    EXPECT_FALSE(loading.stopPreload(video, AdType_Video_Unity, "y"));
    EXPECT_FALSE(loading.adShowTypeStopShow(inter));

    writeRules("{\"a\": {" + stop + R"(}, "b": {"PauseShow": {
        "pause_show_type_fix_time": {"showTypes": ["INTERSTITIAL", "VIDEO"], "duration_seconds": 60},
        "pause_show_type_normal": {"showTypes": ["VIDEO"]}}}})");
    AdRule pausing;
    // The same StopPreload alone gave false above. The timed pause names interstitials as well
    // now, and together they stop them altogether.
    EXPECT_TRUE(pausing.adShowTypeStopShow(inter));  // since none is loaded
    EXPECT_FALSE(pausing.isShowPausePage(inter, "page"));
    // The timed pause needs an interstitial to count from. It holds at 59 seconds and is over at
    // exactly 60. Videos are on its list too, but stay free of it here.
    AdGlobalData::getInstance()->updateLastInstersitialAdShowTime();
    clock.now += 59;
    EXPECT_TRUE(pausing.isShowPausePage(inter, "page"));
    EXPECT_FALSE(pausing.isShowPausePage(video, "page"));
    clock.now += 1;
    EXPECT_FALSE(pausing.isShowPausePage(inter, "page"));

    writeRules(R"({"a": {"PauseShow": {"pause_show_type_normal": {"showTypes": ["VIDEO"]}}}})");
    AdRule always;
    EXPECT_TRUE(always.adShowTypeStopShow(video));
    EXPECT_FALSE(always.adShowTypeStopShow(inter));
}

TEST_F(AdRuleTest, AdsAskTheRulesOfTheLatestUpdate) {
    writeRules("{}");
    // The reference is taken before both updates, and nobody calls init() on it, so the shared
    // object has to pick up the new file by itself.
    AdRule& asked = *AdRule::getInstance();
    asked.updateGroup();  // the first question starts the rules
    updateFile("ad_rule.json", "{}");
    EXPECT_FALSE(asked.stopPreload(inter, admob, "x"));
    updateFile("ad_rule.json", R"({"groups": [{"name": "n", "ruleSets": ["a"], "condition": {}}],
                                   "ruleSet": {"a": {"StopPreload": {"adId": ["x"]}}}})");
    EXPECT_TRUE(asked.stopPreload(inter, admob, "x"));
}
