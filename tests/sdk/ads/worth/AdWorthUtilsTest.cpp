#include "sdk/ads/worth/AdWorthUtils.h"

#include "AdSource/AdSourceUtils.h"
#include "AdSource/AttributionTest.h"
#include "sdk/ads/worth/WorthTables.h"
#include "sdk/core/AdSettings.h"

using namespace ad;
using Texts = std::vector<std::string>;

// The country of the installation's source is unknown; the maker's server knows that of the address.
class AdWorthUtilsTest : public AttributionTest {
protected:
    AdWorthUtilsTest() {
        for (const char* const key : {"awu_2oi2_sc2", "awu_2oi2_ci1"}) store.remove(key);
        worth._country.clear();
        server.answerWith([this](const std::string& request) {
            const bool wantsCountry = request.find("getCountry.php") != request.npos;
            return answerOf(wantsCountry ? country : prices);
        });
        answer("platform.getPackageName", "game.blocks");
        adsource::AdSourceUtils::onCountryGot = [this](const std::string&) {
            worth.refreshOnCountryChanged();
        };
    }
    ~AdWorthUtilsTest() override {
        adsource::AdSourceUtils::onCountryGot = {};
        AdSettings::_isDynamic = false;
    }

    void live(const std::string& place) {
        store.setText("awu_2oi2_ci1", place);
        worth.refreshOnCountryChanged();
    }

    // Waits until a price is there.
    bool waitForPrice(const std::string& adKey, float price) {
        return runFramesUntil([&] { return worth.getEcpmForAdKey(adKey) == price; });
    }

    AdWorthUtils& worth = worthWithTables();
    std::string country, prices;
};

TEST_F(AdWorthUtilsTest, PricesAreThoseOfThePlayersCountry) {
    live("DE");
    EXPECT_EQ(worth._country, "DE");
    const struct {
        const char* adKey;
        float price;
    } cases[] = {{"a", 2}, {"pool_a", 2}, {"one_pool_a", 0}, {"unknown", 0}, {"", 0}};
    for (const auto& [adKey, price] : cases) EXPECT_EQ(worth.getEcpmForAdKey(adKey), price) << adKey;

    EXPECT_EQ(worth.getBidderDefaultEcpm("worth bid"), 0) << "nobody bids with it";
    worth.setBid("worth bid", {AdType_Interstitial_Pangle_Bid, 9});
    EXPECT_EQ(worth.getEcpmForAdKey("worth bid"), 9);
    EXPECT_EQ(worth.getBidderDefaultEcpm("worth bid"), 0.5f);
    EXPECT_EQ(worth.getAmazonPrice("slot"), 1.5f);
    EXPECT_EQ(worth.getAmazonPrice("other"), -1);

    // The source of the installation knows better, and says so itself.
    hub.receiveAdSource("", {.fromType = adsource::FROM_ADJUST, .channel = "c", .country = "US"});
    EXPECT_EQ(worth._country, "US");
    EXPECT_EQ(worth.getEcpmForAdKey("a"), 3);
}

TEST_F(AdWorthUtilsTest, PricesOfServersComeFirstAndStay) {
    Servers::current().adPrices = host() + "/prices";
    prices = R"({"A": {"a": 5, "c": 1}, "B": {"a": 6}})";
    live("DE");
    ASSERT_TRUE(waitForPrice("a", 6));
    EXPECT_EQ(reports("GET "), Texts({"/prices/getecpm.php?packagename=game.blocks&country=DE"}));
    EXPECT_EQ(worth.getEcpmForAdKey("b"), 4);
    EXPECT_EQ(worth.getEcpmForAdKey("c"), 1);
    worth.refreshOnAdStrategyChanged();
    EXPECT_EQ(worth.getEcpmForAdKey("a"), 6) << "as in the next run";
    worth.setEcpmForAdKey("b", 8);
    worth.refreshOnAdStrategyChanged();
    EXPECT_EQ(worth.getEcpmForAdKey("a"), 6);
    EXPECT_EQ(worth.getEcpmForAdKey("b"), 8);
}

TEST_F(AdWorthUtilsTest, AsksWhereThePlayersAddressBelongs) {
    Servers::current().adAccount = host();
    Texts heard;
    worth.getCountry([&](const std::string& place) { heard.push_back("first " + place); });
    worth.getCountry([&](const std::string& place) { heard.push_back(place); });
    ASSERT_EQ(waitFor("GET ", 2), Texts(2, "/adsaccount/www/getCountry.php"));
    for (const char* const text : {"<html>", "4\n4"}) {
        country = text;
        worth._readCountry();
    }
    waitFor("GET ", 4);
    country = " FR\n";
    worth._readCountry();
    ASSERT_TRUE(runFramesUntil([&] { return !heard.empty(); }));
    EXPECT_EQ(heard, Texts({"FR"}));
    worth.getCountry([&](const std::string& place) { heard.push_back("known " + place); });
    EXPECT_EQ(heard, Texts({"FR", "known FR"}));
}

TEST_F(AdWorthUtilsTest, PricesThatFollowTheMarketNeedNoCountry) {
    AdSettings::_isDynamic = true;
    Servers::current().adPrices = host();
    worth.refreshOnAdStrategyChanged();
    EXPECT_EQ(worth._country, "");
    EXPECT_EQ(worth.getEcpmForAdKey("a"), 7);
    prices = R"({"": {"a": 8}})";
    worth.readEcpmFromServer();
    ASSERT_TRUE(waitForPrice("a", 8));
    EXPECT_EQ(reports("GET "), Texts({"/getecpm.php?packagename=game.blocks&country=ALL"}));
}
