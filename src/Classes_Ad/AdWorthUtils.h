#pragma once
// What each ad is worth to this player. Prices depend on his country.

#include <map>
#include <optional>
#include <string>

#include "engine/base/Handler.h"
#include "json11/json11.hpp"
#include "sdk/ads/AdType.h"

namespace ad {

// On the main thread. Prices are money for 1000 shows; an unknown ad has the price 0. An ad key is the
// network's name for a unit.
class AdWorthUtils {
public:
    using Prices = std::map<std::string, float>;
    using CountryCallback = engine::Handler<void(const std::string& country)>;

    static AdWorthUtils* getInstance();

    // The country, as in "DE". It may change, but does not become unknown again.
    const std::string& knownCountry();  // looks for it first when it is not known; may stay empty
    void _readCountry();                // looks for another one than the known; may ask a server
    void getCountry(const CountryCallback& callback);  // answers when it is known; the latest caller only

    void refreshOnAdStrategyChanged() { _init(); }
    void refreshOnCountryChanged() { _init(); }
    void readEcpmFromServer();

    float getEcpmForAdKey(const std::string& adKey) const;
    void setEcpmForAdKey(const std::string& adKey, float ecpm);  // also for the next runs
    float getBidderDefaultEcpm(const std::string& adKey) const;  // below it a bid is not taken
    float getFacebookBoundPrice(AdType type, AdShowType showType, const std::string& adKey) const;
    float getAmazonPrice(const std::string& slot) const;  // -1 for an unknown slot

    // An ad was shown: tells all who count or report it. Without a price it is that of the tables.
    void hasDisplayPlacement(const std::string& adKey, AdType type, const std::string& typeName);
    void hasDisplayPlacementWithPrice(const std::string& adKey, AdType type, const std::string& typeName,
                                      float price);
    std::string getAdShowTimingString(const std::string& adKey) const;  // the page that shows it

    // The unit in the pools whose price is the next below a bidder's; else the bidder itself.
    std::string getAdKeyPriceLessThanBidder(const std::string& adKey) const;

    std::string _country;

private:
    AdWorthUtils() = default;

    void _initAmazonCmp();
    void _init();
    void _onCountryReallyChanged(const std::string& country);
    void _getCountryFromIp1();
    void takeServerPrices(const json11::Json& reply);
    void savePrices() const;
    std::optional<float> getTablePrice(const std::string& adKey) const;

    Prices _ecpmMap;
    Prices _bidderDefaultEcpmMap;
    Prices _amazonPriceMap;
    CountryCallback _countryCallback;
};

}  // namespace ad
