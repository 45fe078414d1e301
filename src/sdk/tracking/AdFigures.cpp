#include "sdk/tracking/AdFigures.h"

#include "sdk/core/Thousandths.h"
#include "sdk/tracking/TrackingServices.h"

using ad::AdShowType;

namespace {

struct Sum {
    int shows;
    int worth;
};

// Of all types and all networks when these are not given.
Sum sumOf(AdShowType type, const char* network) {
    const TrackingServices::AdSum sum = TrackingServices::connected().worth.getAdSum(type, network);
    return {sum.shows, thousandths(sum.worth)};
}

// Of the unit with the best priority.
int bestShows(AdShowType type, const char* network) {
    return TrackingServices::connected().worth.adShow_Max(type, network);
}

}  // namespace

std::vector<int> adFigures() {
    constexpr AdShowType all = AdShowType::UNKNOWN;
    const Sum house = sumOf(all, "kestro");
    const Sum facebookInterstitials = sumOf(AdShowType::INTERSTITIAL, "facebook");
    const Sum facebookVideos = sumOf(AdShowType::VIDEO, "facebook");
    const Sum admobBanners = sumOf(AdShowType::BANNER, "admob");
    const Sum admobInterstitials = sumOf(AdShowType::INTERSTITIAL, "admob");
    const Sum admobVideos = sumOf(AdShowType::VIDEO, "admob");
    const Sum banners = sumOf(AdShowType::BANNER, "");
    const Sum interstitials = sumOf(AdShowType::INTERSTITIAL, "");
    const Sum videos = sumOf(AdShowType::VIDEO, "");
    const Sum everything = sumOf(all, "");
    return {
        house.shows,
        house.worth,
        bestShows(AdShowType::INTERSTITIAL, "admob"),
        bestShows(AdShowType::VIDEO, "admob"),
        bestShows(AdShowType::INTERSTITIAL, "facebook"),
        bestShows(AdShowType::VIDEO, "facebook"),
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
