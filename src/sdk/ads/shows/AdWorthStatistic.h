#pragma once
// What is configured of each ad unit, and what the player has seen of groups of them.

#include <map>
#include <string>
#include <vector>

#include "sdk/ads/shows/AdIdInfo.h"

namespace ad {

// Interstitials of networks by priority: High has the first, Low the last.
enum class AdWorthLevel { Low = 0, Middle = 1, High = 2 };

// On the main thread. Shows and worths are those of `AdWorthDataUtils`.
class AdWorthStatistic {
public:
    static AdWorthStatistic* getInstance();

    void init() { _adIdInfoMap.clear(); }
    void insertValueToMap(const std::string& adId, AdIdInfo info);  // replaces an earlier one

    const AdIdInfo* getAdIdInfo(const std::string& adId) const;  // null for an unknown id
    int getPriority(const std::string& adId) const;              // -1 for an unknown id
    AdType getAdTypeByAdKey(const std::string& adId) const;

    // Sums. Platforms are the networks' names in the configuration; "kestro" has the house ads.
    int adShow_All() const;
    float adWorth_All() const;
    int adShow(AdShowType type) const;
    float adWorth(AdShowType type) const;
    int adShowExceptKestro(AdShowType type) const;
    int adShow(const std::string& platform) const;
    float adWorth(const std::string& platform) const;
    int adShow(AdShowType type, const std::string& platform) const;
    float adWorth(AdShowType type, const std::string& platform) const;
    int adInterstitialShowNum(AdWorthLevel level) const;

    // Of the unit with the highest priority.
    int adShow_Max(AdShowType type, const std::string& platform) const;
    float adWorth_Max(AdShowType type, const std::string& platform) const;

    AdShowType adInterstitialAdWorthType(const std::string& adId, bool exceptKestro) const;
    AdWorthLevel adInterstitialAdWorthLevel(const std::string& adId) const;  // Low also for unknown ones

    // Numbers for the statistics server: 10000 and a unit's code for its shows, 20000 for its worth in
    // thousandths.
    std::map<int, int> statisticMap() const;

private:
    using Units = std::vector<const AdIdInfo*>;  // by ad id

    template <class Condition>
    Units _filte(Condition isWanted) const;
    Units _filte(AdShowType type) const;
    Units _filteExceptKestro(AdShowType type) const;
    Units _filte(const std::string& platform) const;
    Units _filte(AdShowType type, const std::string& platform) const;
    Units _filte(AdShowType type, AdWorthLevel level) const;  // by priority

    std::map<std::string, AdIdInfo> _adIdInfoMap;
};

}  // namespace ad
