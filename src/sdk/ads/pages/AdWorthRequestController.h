#pragma once

#include <cstdint>
#include <string>

#include "sdk/ads/shows/NumbersByName.h"

namespace ad {

// Asks the server for the prices of two networks, Smaato and Pangle, now and then while the player plays.
// Main thread only.
class AdWorthRequestController {
public:
    static AdWorthRequestController* getInstance();

    AdWorthRequestController() { _readAdEcpmMap(); }

    // Asks the server for prices, if some minutes and levels have passed since the last request.
    void onLevelStart(int level);

private:
    bool isCanRequest(int level) const;
    void sendRequestForEcpm(const std::string& network);
    void takeReply(const std::string& network, const std::string& body);
    void _setDataFromServer(const std::string& platform, const json11::Json& prices);
    void _parseAdFloor(const json11::Json& prices);
    void _checkPlatformAdIsExist();
    void _readAdEcpmMap();
    void saveAdEcpmMap() const;

    int64_t _lastRequestTime = 0;  // seconds since 1970
    int _lastRequestLevel = 0;
    // Prices from the server. A key names a unit, or a network and a show type, as in "smaato_banner".
    NumbersByName<float> _adEcpmMap;
};

}  // namespace ad
