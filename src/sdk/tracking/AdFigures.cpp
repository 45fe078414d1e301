#include "sdk/tracking/AdFigures.h"

#include "sdk/core/Thousandths.h"
#include "sdk/tracking/TrackingServices.h"

std::vector<int> adFigures() {
    using ad::AdShowType;
    constexpr AdShowType all = AdShowType::UNKNOWN;
    const auto& worth = TrackingServices::connected().worth;

    std::vector<int> figures;
    const auto addSum = [&](AdShowType type, const char* network) {
        const TrackingServices::AdSum sum = worth.getAdSum(type, network);
        figures.push_back(sum.shows);
        figures.push_back(thousandths(sum.worth));
    };
    addSum(all, "kestro");
    for (const char* const network : {"admob", "facebook"}) {
        figures.push_back(worth.adShow_Max(AdShowType::INTERSTITIAL, network));
        figures.push_back(worth.adShow_Max(AdShowType::VIDEO, network));
    }
    addSum(AdShowType::INTERSTITIAL, "facebook");
    addSum(AdShowType::VIDEO, "facebook");
    for (const char* const network : {"admob", ""}) {
        addSum(AdShowType::BANNER, network);
        addSum(AdShowType::INTERSTITIAL, network);
        addSum(AdShowType::VIDEO, network);
    }
    addSum(all, "");
    return figures;
}
