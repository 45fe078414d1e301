/*
 * Checks, for sample ad type numbers, the name, place, network and two flags derived from each.
 */
#include "sdk/core/AdType.h"

#include <gtest/gtest.h>

using namespace ad;

TEST(AdType, TellsPlaceAndNetwork) {
    // In the known rows the hundreds tell the place, such as 3 for video, but the rest is not the
    // network: 311 gives 12 and 319 gives 0.
    const struct {
        int type;
        const char* name;
        const char* place;
        int platform;
        // The place inter is not enough for isInterstitial: 105 and 500 have it and still give
        // false.
        bool isBidder, isInterstitial;
    } cases[] = {
        {100, "AdType_Interstitial_Admob", "inter", 0, false, true},
        {105, "AdType_Interstitial_Unity", "inter", 5, false, false},
        {206, "AdType_Native_Kestro", "inter", 999, false, true},
        {311, "AdType_Video_Pangle_Bid", "video", 12, true, false},
        {319, "AdType_Video_Admob_bidding_bind", "video", 0, false, false},
        {403, "AdType_Banner_Facebook_Bid", "banner", 9, true, false},
        {500, "AdType_AppOpenAds_Admob", "inter", 0, false, false},
        {999, "", "unknown", 999, false, false},
        {101, "", "unknown", 999, false, false},
        {0, "", "unknown", 999, false, false},
    };
    for (const auto& test : cases) {
        // Numbers without a type, such as 101, must get the unknown values.
        const auto type = static_cast<AdType>(test.type);
        EXPECT_EQ(getAdTypeName(type), test.name);
        EXPECT_EQ(getAdshowTypeString(type), test.place) << test.type;
        EXPECT_EQ(getAdPlatform(type), test.platform) << test.type;
        EXPECT_EQ(isAdBidder(type), test.isBidder) << test.type;
        EXPECT_EQ(isAdTypeIntersitialAd(type), test.isInterstitial) << test.type;
    }
}
