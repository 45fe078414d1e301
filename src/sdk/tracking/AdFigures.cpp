/*
 * Collects the ad numbers for reports from the totals of `AdWorthStatistic`. Shows and earnings
 * are first read in pairs, by network, by ad type or both, and are then laid out in one flat list.
 * A number is known only by its place in that list, so an insertion in the middle shifts the
 * meaning of all that follow.
 */
#include "sdk/tracking/AdFigures.h"

#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/core/Thousandths.h"

using ad::AdShowType;

namespace {

const ad::AdWorthStatistic& ads() {
    return *ad::AdWorthStatistic::getInstance();
}

struct Sum {
    // The inner `worth` is the parameter, not the member. Earnings of 0.25 are kept as 250.
    Sum(int shows, float worth) : shows(shows), worth(thousandths(worth)) {}

    int shows;
    int worth;
};

Sum sumOf(AdShowType type, const char* network) {
    return {ads().adShow(type, network), ads().adWorth(type, network)};
}

Sum sumOf(AdShowType type) {
    return {ads().adShow(type), ads().adWorth(type)};
}

}  // namespace

std::vector<int> adFigures() {
    const Sum house{ads().adShow("kestro"), ads().adWorth("kestro")};
    const Sum facebookInterstitials = sumOf(AdShowType::INTERSTITIAL, "facebook");
    const Sum facebookVideos = sumOf(AdShowType::VIDEO, "facebook");
    const Sum admobBanners = sumOf(AdShowType::BANNER, "admob");
    const Sum admobInterstitials = sumOf(AdShowType::INTERSTITIAL, "admob");
    const Sum admobVideos = sumOf(AdShowType::VIDEO, "admob");
    const Sum banners = sumOf(AdShowType::BANNER);
    const Sum interstitials = sumOf(AdShowType::INTERSTITIAL);
    const Sum videos = sumOf(AdShowType::VIDEO);
    const Sum everything{ads().adShow_All(), ads().adWorth_All()};
    // Counted from 0, the house ads take places 0 and 1 and the four `adShow_Max` values 2 to 5.
    // From 6 to 23, shows are at even places and their earnings at the odd place after them.
    return {
        house.shows,
        house.worth,
        ads().adShow_Max(AdShowType::INTERSTITIAL, "admob"),
        ads().adShow_Max(AdShowType::VIDEO, "admob"),
        ads().adShow_Max(AdShowType::INTERSTITIAL, "facebook"),
        ads().adShow_Max(AdShowType::VIDEO, "facebook"),
        facebookInterstitials.shows,
        facebookInterstitials.worth,
        facebookVideos.shows,
        facebookVideos.worth,
        admobBanners.shows,
        admobBanners.worth,
        admobInterstitials.shows,
        admobInterstitials.worth,
        admobVideos.shows,
        admobVideos.worth,
        banners.shows,
        banners.worth,
        interstitials.shows,
        interstitials.worth,
        videos.shows,
        videos.worth,
        everything.shows,
        everything.worth,
    };
}
