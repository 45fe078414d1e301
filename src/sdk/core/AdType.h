#pragma once
// The kinds of ads and of ad units. Reports and stored files contain these numbers, so they must not change.

#include <cstdint>
#include <string>

namespace ad {

enum class AdShowType : int32_t { BANNER = 0, INTERSTITIAL = 1, VIDEO = 2, UNKNOWN = 999 };

// The kind of an ad unit, such as an interstitial or a video, and its network. "Bid" means that the network
// names a price before it loads the ad.
enum AdType : int32_t {
    AdType_Interstitial_Admob = 100,
    AdType_Interstitial_Chartboost_Bid = 102,
    AdType_Interstitial_Applovin = 103,
    AdType_Interstitial_Vungle = 104,
    AdType_Interstitial_Unity = 105,
    AdType_Interstitial_IronSource = 107,
    AdType_Interstitial_Facebook_Bid = 109,
    AdType_Interstitial_Pangle = 111,
    AdType_Interstitial_Pangle_Bid = 112,
    AdType_Interstitial_Amazon_Bid = 113,
    AdType_Interstitial_Admob_Bid = 114,
    AdType_Interstitial_Inmobi_Bid = 115,
    AdType_Interstitial_Fyber = 116,
    AdType_Interstitial_Verve = 117,
    AdType_Interstitial_Bigo_Bid = 118,
    AdType_Interstitial_Admob_bidding_bind = 119,
    AdType_Interstitial_Applovin_MAX = 120,
    AdType_Native_Kestro = 206,  // a house ad, shown as an interstitial

    AdType_Video_Admob = 300,
    AdType_Video_Chartboost_Bid = 302,
    AdType_Video_Vungle = 304,
    AdType_Video_Unity = 305,
    AdType_Video_IronSource = 307,
    AdType_Video_Facebook_Bid = 309,
    AdType_Video_Pangle = 310,
    AdType_Video_Pangle_Bid = 311,
    AdType_Video_Admob_Bid = 314,
    AdType_Video_Inmobi_Bid = 315,
    AdType_Video_Fyber = 316,
    AdType_Video_Verve = 317,
    AdType_Video_Bigo_Bid = 318,
    AdType_Video_Admob_bidding_bind = 319,
    AdType_Video_Applovin_MAX = 320,

    AdType_Banner_Admob = 400,
    AdType_Banner_Chartboost_Bid = 402,
    AdType_Banner_Facebook_Bid = 403,
    AdType_Banner_Smaato = 405,
    AdType_Banner_Pangle = 407,
    AdType_Banner_Pangle_Bid = 408,
    AdType_Banner_Amazon_Bid = 413,
    AdType_Banner_Admob_Bid = 414,
    AdType_Banner_Inmobi_Bid = 415,
    AdType_Banner_Fyber = 416,
    AdType_Banner_Verve = 417,
    AdType_Banner_Bigo_Bid = 418,
    AdType_Banner_Admob_bidding_bind = 419,
    AdType_Banner_Applovin_MAX = 420,

    AdType_AppOpenAds_Admob = 500,  // the ad at the start of the app, shown as an interstitial
    AdType_Unknown = 999,
};

AdShowType getAdShowTypeByAdType(AdType type);

std::string getAdshowTypeString(AdShowType type);  // "banner", "inter", "video" or "unknown"
std::string getAdshowTypeString(AdType type);

std::string getAdTypeName(AdType type);  // as in "AdType_Video_Admob"; empty for an unknown type

bool isAdTypeVideoAd(AdType type);
bool isAdTypeBannerAd(AdType type);
// Returns whether the type is an interstitial. Interstitials of Unity and the ad at the start of the app do
// not count.
bool isAdTypeIntersitialAd(AdType type);
bool isAdTypeAdmobAd(AdType type);
bool isAdTypeFacebookAd(AdType type);
bool isAdTypePangleAd(AdType type);
bool isAdBidder(AdType type);

// Returns the number of the type's network; 999 if there is no network or it has no number.
int getAdPlatform(AdType type);

}  // namespace ad
