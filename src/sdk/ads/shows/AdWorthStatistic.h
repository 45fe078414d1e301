#pragma once

#include <map>
#include <string>
#include <vector>

#include "sdk/ads/shows/AdIdInfo.h"

namespace ad {

// The levels into which interstitial units are divided by priority; `High` has the highest. House ads are
// left out.
enum class AdWorthLevel { Low = 0, Middle = 1, High = 2 };

// Knows the configured ad units, and adds up their shows. `AdWorthDataUtils` keeps the numbers of each unit.
// Main thread only.
class AdWorthStatistic {
public:
    static AdWorthStatistic* getInstance();

    void init() { _adIdInfoMap.clear(); }
    // Stores the settings of a unit, in place of its earlier settings.
    void insertValueToMap(const std::string& adId, AdIdInfo info);

    const AdIdInfo* getAdIdInfo(const std::string& adId) const;  // a unit's settings; null for an unknown id
    int getPriority(const std::string& adId) const;              // a unit's priority; -1 for an unknown id
    AdType getAdTypeByAdKey(const std::string& adId) const;

    // ---- Sums over several units. Platforms are named as in the configuration; "kestro" is the platform of
    // house ads.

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

    // Returns how often the platform's unit with the highest priority was shown.
    int adShow_Max(AdShowType type, const std::string& platform) const;
    // Returns what the shows of the platform's unit with the highest priority were worth.
    float adWorth_Max(AdShowType type, const std::string& platform) const;

    // Returns the show type of a unit, or `UNKNOWN` for an unknown id. With `exceptKestro`, also returns
    // `UNKNOWN` for house ads.
    AdShowType adInterstitialAdWorthType(const std::string& adId, bool exceptKestro) const;
    // Returns the level of an interstitial unit, or `Low` if the unit has no level or is unknown.
    AdWorthLevel adInterstitialAdWorthLevel(const std::string& adId) const;

    // Returns the figures of all units for the statistics server. Each unit has a code. Its shows are stored
    // under 10000 plus this code, its worth in thousandths under 20000 plus this code.
    std::map<int, int> statisticMap() const;

private:
    using Units = std::vector<const AdIdInfo*>;  // settings of several units

    template <class Condition>
    Units _filte(Condition isWanted) const;
    Units _filte(AdShowType type) const;
    Units _filteExceptKestro(AdShowType type) const;
    Units _filte(const std::string& platform) const;
    Units _filte(AdShowType type, const std::string& platform) const;
    // Units of this type and level, the highest priority first.
    Units _filte(AdShowType type, AdWorthLevel level) const;

    std::map<std::string, AdIdInfo> _adIdInfoMap;
};

}  // namespace ad
