#pragma once

#include <map>
#include <string>

namespace ad {

// Counts how often each ad was shown since the installation, and adds up what the shows were worth. The worth
// of a show is the ad's price: money for 1000 shows. For an ad that was never shown, all results are 0. Main
// thread only.
class AdWorthDataUtils {
public:
    static AdWorthDataUtils* getInstance();

    AdWorthDataUtils() { _readLocalData(); }

    // Counts one show of the ad and adds its worth.
    void addUserTotalAdWorthForAdType(const std::string& adId, float worth);

    float getUserTotalAdWorth() const { return _totalAdWorth; }
    float getUserTotalAdWorthForAdKey(const std::string& adId) const;
    int getUserTotalAdShow() const { return _totalAdShow; }
    int getUserTotalAdShowForKey(const std::string& adId) const;

private:
    void _readLocalData();

    float _totalAdWorth = 0;
    std::map<std::string, float> _adWorthMap;
    int _totalAdShow = 0;
    std::map<std::string, int> _adShowMap;
};

}  // namespace ad
