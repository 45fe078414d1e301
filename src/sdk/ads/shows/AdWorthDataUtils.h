#pragma once
// How many ads this player has seen since the installation, and what they were worth.

#include <map>
#include <string>

namespace ad {

// On the main thread. The worth of a show is its price, money for 1000 shows. Ad ids that were never shown
// have 0.
class AdWorthDataUtils {
public:
    static AdWorthDataUtils* getInstance();

    AdWorthDataUtils() { _readLocalData(); }

    void addUserTotalAdWorthForAdType(const std::string& adId, float worth);  // one show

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
