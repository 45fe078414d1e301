/*
 * Turns small ad configurations into pools, bidders and pages and checks what they then offer. The
 * helper read() keeps the order that the reader needs: units are remembered first, then pools and
 * bidders are filled, and pages come last because they are put together from both. The results
 * stay in the fixture, so a test can load units, set prices or move the clock and ask the same
 * page again.
 */
#include "sdk/ads/pages/AdUtilsReader.h"

#include <climits>

#include "sdk/ads/AdsTest.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/core/AdGlobalData.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroTool.h"

using namespace ad;
using json11::Json;

class AdUtilsReaderTest : public AdsTest {
protected:
    void read(AdShowType type, const std::string& text) {
        std::string problem;
        const AdUtilsReader reader(type, Json::parse(text, problem));
        // In a helper this leaves only read() and not the test, so a broken text also shows up as
        // failures in the test that called it.
        ASSERT_EQ(problem, "");
        reader.rememberUnits();
        reader.readPoolInfo(items, pools);
        reader.readBiddersInfo(bidders);
        reader.readPageInfo(pools, bidders, pages, minLevel);
    }

    // As in "bidder 2".
    std::string best(const std::string& page) const {
        // at() throws when the page was not made, so a missing page is not mistaken for a page
        // without an ad.
        const AdBiddable found = pages.at(page)->getMaxPriceBiddable();
        return found._adapter ? found._adapter->_adId : "";
    }

    engine::RefVector<AdPoolItem*> items;
    AdPools pools;
    AdBidders bidders;
    AdPages pages;
    // Starts at the largest value, so that any level found in a page is lower. With the levels 4
    // and 3 it ends at 3.
    int minLevel = INT_MAX;
};

TEST_F(AdUtilsReaderTest, MakesWhatIsConfigured) {
    answer("platform.is3rdAppMusicPlaying", "true");
    read(AdShowType::INTERSTITIAL, R"({
        "pools": {
            "unity": {"preload_strategy": "Binary", "preload_timing": "Manual", "ad_unit_list": ["r u1", "r u2"]},
            "admob": {"ad_unit_list": ["r a1", "r a2", "r a3"]},
            "ironsource": {"preload_strategy": "Static", "ad_unit_list": ["r s1"]}
        },
        "bidders": {"pangle": {"r p1": 7}, "ironsource": {"r s2": 1}},
        "pages": {
            "a": {"ctrl": {"level": 4}, "pools": ["admob", "ironsource", "pangle"]},
            "b": {"ctrl": {"level": 3}, "pools": ["nothing"]},
            "without conditions": {"pools": ["admob"]},
            "without pools": {"ctrl": {}}
        }
    })");
    // The admob pool names neither a strategy nor a timing. It still gets a loader, and its timing
    // is Auto.
    EXPECT_EQ(pools.at("admob")->_poolPreloader->getPreloadType(), AdPoolLoader::Auto);
    EXPECT_EQ(pools.at("unity")->_poolPreloader->getPreloadType(), AdPoolLoader::Manual);
    // A pool's unit takes its place in the list as priority, so r a3 has 2 and r u1 has 0. A
    // bidder's unit takes the number written next to its id, here 7.
    const std::pair<const char*, const char*> units[] = {
        {"r a3", "100 admob 2"}, {"r u1", "105 unity 0"}, {"r p1", "112 pangle 7"}};
    for (const auto& [adId, expected] : units) {
        const AdIdInfo& unit = *AdWorthStatistic::getInstance()->getAdIdInfo(adId);
        EXPECT_EQ(engine::format("%d %s %d", unit.adType, unit.platform.c_str(), unit.priority), expected);
    }
    Texts order;
    for (const AdPoolItem* item : items) order.push_back(item->adKey);
    // The highest priority comes first: r a3 has 2, r a2 and r u2 have 1, r a1 and r u1 have 0.
    // Between equals admob stands before unity. r s1 is missing although its pool is configured,
    // and no adapter is made for it either.
    EXPECT_EQ(order, Texts({"r a3", "r a2", "r u2", "r a1", "r u1"}));
    EXPECT_EQ(AdAdapterFactory::getInstance()->getAdapter("r s1"), nullptr);
    // A page needs both "ctrl" and "pools". Page "b" is made even though the pool it names does
    // not exist.
    EXPECT_EQ(pages.size(), 2u);
    EXPECT_EQ(minLevel, 3);
    // The pool without a strategy is complained about.
    const Texts all = calls();
    EXPECT_EQ(std::count(all.begin(), all.end(),
                         "platform.showDialog,Assertion failed!,池admob缺少预加载策略,退出"),
              1);
}

TEST_F(AdUtilsReaderTest, BiddersOfAPageGoBeforeItsPools) {
    read(AdShowType::VIDEO, R"({
        "pools": {"admob": {"preload_strategy": "Static", "ad_unit_list": ["p a1", "p a2"]}},
        "bidders": {"pangle": {"p p1": 1, "p p2": 2}},
        "pages": {"page": {"ctrl": {}, "pools": ["admob", "pangle"]}}
    })");
    setPrice("p a1", 9);
    setPrice("p a2", 8);
    // Prices alone do not make a page ready; a unit also has to be loaded.
    EXPECT_EQ(best("page"), "");
    EXPECT_FALSE(pages.at("page")->isReady());
    load("p a1");
    load("p a2");
    EXPECT_EQ(best("page"), "p a1");
    EXPECT_TRUE(pages.at("page")->isReady());
    // The limit lies above both units, at 9 and 8, so the pool has nothing left to offer.
    setLowestPrice(9.5f);
    EXPECT_EQ(best("page"), "");

    for (AdBidder* bidder : bidders["pangle"]) {
        bidder->nativeCallbackOnPriceReady(bidder->_adapter->_adId == "p p2" ? 2 : 1);
        load(bidder->_adapter->_adId);
        // A price and a loaded ad are not enough for a bidder; its state has to be AD_READY, which
        // the next loop sets by hand.
        EXPECT_EQ(best("page"), "");
    }
    for (AdBidder* bidder : bidders["pangle"]) bidder->_state = AdBidderState::AD_READY;
    // p p2 wins over p p1 with 2 against 1. It is offered although the pool's units cost more and
    // the limit of 9.5 still stands.
    EXPECT_EQ(best("page"), "p p2");
}

TEST_F(AdUtilsReaderTest, APageShowsAdsWhenAllItsConditionsHold) {
    KestroFile& file = *KestroFile::getInstance();
    const int level = file.getMaxLevel();
    const int day = KestroTool::getInstance()->getIntervalDayForFirstLaunch();
    // Level and day pass when they equal the player's own and fail one above. A value of the wrong
    // type counts as not given: the level "5" is ignored, and the gap "3" falls back to 5 seconds.
    // With 3.5 seconds gone, gaps of 3 and -1 pass, while 4 and 5 do not.
    const struct {
        Json::object control;
        AdShowType type;
        bool isOk;
    } cases[] = {
        {{}, AdShowType::BANNER, true},
        {{{"level", level}, {"d", day}}, AdShowType::BANNER, true},
        {{{"level", level + 1}}, AdShowType::BANNER, false},
        {{{"level", "5"}}, AdShowType::VIDEO, true},
        {{{"d", day + 1}}, AdShowType::VIDEO, false},
        {{}, AdShowType::INTERSTITIAL, false},  // 5 seconds
        {{{"msg", 3}}, AdShowType::INTERSTITIAL, true},
        {{{"msg", "3"}}, AdShowType::INTERSTITIAL, false},  // no number, so 5 seconds
        {{{"msg", -1}}, AdShowType::INTERSTITIAL, true},  // no gap
        {{{"msg", 4}}, AdShowType::INTERSTITIAL, false},
    };
    // The gap is measured from here, so the time has to be noted before the clock moves on.
    AdGlobalData::getInstance()->updateLastInstersitialAdShowTime();
    clock.now += 3.5;
    for (const auto& [control, type, isOk] : cases) {
        // Every row makes a page "p", and the one of the row before must not be what gets checked.
        pages.clear();
        const Json::object page = {{"ctrl", control}, {"pools", Json::array()}};
        read(type,
             Json(Json::object{{"pools", Json::object()}, {"pages", Json::object{{"p", page}}}}).dump());
        EXPECT_EQ(pages.at("p")->isCheckChainOK(), isOk) << Json(control).dump();
    }

    // A clock that is set back does not keep interstitials away until it has caught up.
    clock.now -= 86400;
    // This is still the page of the last row, with its gap of 4 seconds. After the jump back of a
    // day the wait begins anew, so 4 seconds are enough to show ads again.
    EXPECT_FALSE(pages.at("p")->isCheckChainOK());
    clock.now += 4;
    EXPECT_TRUE(pages.at("p")->isCheckChainOK());
}

TEST_F(AdUtilsReaderTest, APoolWithAnUnknownStrategyLoadsNothing) {
    // Has to exist before read() so that it catches the line written there.
    const LogLines log;
    read(AdShowType::VIDEO, R"({
        "pools": {"unity": {"preload_strategy": "static", "ad_unit_list": ["s u1"]}}, "pages": {}
    })");
    // Names of strategies are compared with their case: "static" is not "Static". The pool itself
    // is still made, so code that goes through the pools has to expect a null loader.
    EXPECT_EQ(pools.at("unity")->_poolPreloader, nullptr);
    ASSERT_EQ(log.lines.size(), 1u);
    EXPECT_NE(log.lines[0].find("无法识别的预加载策略:static"), std::string::npos) << log.lines[0];
}
