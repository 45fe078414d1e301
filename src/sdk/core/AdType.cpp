/*
 * Answers questions about an ad type from one table with a row for each network. `unitOf` finds
 * the number in the table and builds the type's name, kind, bidder flag and platform; the other
 * functions return or compare one of these. The two types without a row are handled before the
 * search. A number that is found nowhere gives an empty name, `UNKNOWN`, no bidder and platform
 * 999.
 */
#include "sdk/core/AdType.h"

namespace ad {

namespace {

constexpr int noPlatform = 999;

// The ad units of one network, by their numbers in `AdType`. A 0 means that the network has no such unit.
struct Network {
    // Becomes the end of the type's name, so a change here also changes what `getAdTypeName`
    // returns.
    const char* name;
    int interstitial, video, banner;
    bool isBidder;
    int platform;
};

// Rows may share a platform. Admob, Admob_Bid and Admob_bidding_bind all have platform 0, so
// `isAdTypeAdmobAd` accepts the units of all three. In this last column 0 is a real network,
// unlike in the columns of units.
constexpr Network networks[] = {
    {"Admob", 100, 300, 400, false, 0},
    {"Chartboost_Bid", 102, 302, 402, true, 2},
    {"Applovin", 103, 0, 0, false, noPlatform},
    {"Vungle", 104, 304, 0, false, noPlatform},
    {"Unity", 105, 305, 0, false, 5},
    {"IronSource", 107, 307, 0, false, 7},
    {"Facebook_Bid", 109, 309, 403, true, 9},
    {"Smaato", 0, 0, 405, false, 11},
    {"Pangle", 111, 310, 407, false, 12},
    {"Pangle_Bid", 112, 311, 408, true, 12},
    {"Amazon_Bid", 113, 0, 413, true, 13},
    {"Admob_Bid", 114, 314, 414, true, 0},
    {"Inmobi_Bid", 115, 315, 415, true, 15},
    {"Fyber", 116, 316, 416, false, 16},
    {"Verve", 117, 317, 417, false, 17},
    {"Bigo_Bid", 118, 318, 418, true, 18},
    {"Admob_bidding_bind", 119, 319, 419, false, 0},
    {"Applovin_MAX", 120, 320, 420, true, 20},
};

struct Unit {
    std::string name;
    AdShowType showType = AdShowType::UNKNOWN;
    bool isBidder = false;
    int platform = noPlatform;
};

// For example, 311 matches `video` in the row Pangle_Bid. The result is "AdType_Video_Pangle_Bid",
// `VIDEO`, a bidder, platform 12.
Unit unitOf(AdType type) {
    // The bidder flag and the platform keep their defaults, so this type belongs to no network.
    if (type == AdType_Native_Kestro) return {"AdType_Native_Kestro", AdShowType::INTERSTITIAL};
    if (type == AdType_AppOpenAds_Admob) {
        return {"AdType_AppOpenAds_Admob", AdShowType::INTERSTITIAL, false, 0};
    }
    if (type == 0) return {};  // 0 must not match the zeros in the table, which stand for missing units
    for (const Network& network : networks) {
        const auto unit = [&](const char* kind, AdShowType showType) -> Unit {
            return {std::string("AdType_") + kind + "_" + network.name, showType, network.isBidder,
                    network.platform};
        };
        if (type == network.interstitial) return unit("Interstitial", AdShowType::INTERSTITIAL);
        if (type == network.video) return unit("Video", AdShowType::VIDEO);
        if (type == network.banner) return unit("Banner", AdShowType::BANNER);
    }
    return {};
}

}  // namespace

AdShowType getAdShowTypeByAdType(AdType type) {
    return unitOf(type).showType;
}

std::string getAdshowTypeString(AdShowType type) {
    switch (type) {
        case AdShowType::BANNER:
            return "banner";
        case AdShowType::INTERSTITIAL:
            return "inter";
        case AdShowType::VIDEO:
            return "video";
        default:
            return "unknown";
    }
}

std::string getAdshowTypeString(AdType type) {
    return getAdshowTypeString(getAdShowTypeByAdType(type));
}

std::string getAdTypeName(AdType type) {
    return unitOf(type).name;
}

bool isAdTypeVideoAd(AdType type) {
    return getAdShowTypeByAdType(type) == AdShowType::VIDEO;
}

bool isAdTypeBannerAd(AdType type) {
    return getAdShowTypeByAdType(type) == AdShowType::BANNER;
}

bool isAdTypeIntersitialAd(AdType type) {
    // The two excluded types still have the show type `INTERSTITIAL`, so this function and
    // `getAdShowTypeByAdType` are not interchangeable. The house ad `AdType_Native_Kestro` does
    // count here.
    return getAdShowTypeByAdType(type) == AdShowType::INTERSTITIAL && type != AdType_Interstitial_Unity &&
           type != AdType_AppOpenAds_Admob;
}

bool isAdTypeAdmobAd(AdType type) {
    // Also true for `AdType_AppOpenAds_Admob`, to which `unitOf` gives platform 0.
    return getAdPlatform(type) == 0;
}

bool isAdTypeFacebookAd(AdType type) {
    return getAdPlatform(type) == 9;
}

bool isAdTypePangleAd(AdType type) {
    return getAdPlatform(type) == 12;
}

bool isAdBidder(AdType type) {
    return unitOf(type).isBidder;
}

int getAdPlatform(AdType type) {
    return unitOf(type).platform;
}

}  // namespace ad
