#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/base/Handler.h"
#include "json11/json11.hpp"
#include "sdk/core/AdType.h"

namespace ad {

// The last bid of a bidder. Its price is 0 before the first bid, and while the network is asked for a new
// bid.
struct AdBid {
    AdType type = AdType_Unknown;
    float price = 0;               // the price as reports tell it; bids of Facebook are rounded
    std::string encryptedPrice{};  // the price as the network has encrypted it; may be empty
};

// Knows the player's country and the prices of ads there. Prices are what the company earns with 1000 shows;
// an unknown ad has the price 0. An ad key is the network's name for a unit. Main thread only.
class AdWorthUtils {
public:
    using Prices = std::map<std::string, float>;
    using CountryCallback = engine::Handler<void(const std::string& country)>;

    static AdWorthUtils* getInstance();

    // ---- The player's country, such as "DE". It may change, but does not become unknown again.

    const std::string& knownCountry();  // returns the country; looks for it if it is unknown; may be empty
    void _readCountry();                // looks whether the country has changed; may ask a server
    // Passes the country to `callback` as soon as it is known. An earlier callback that still waits is
    // dropped.
    void getCountry(const CountryCallback& callback);

    // ---- Prices.

    void refreshOnAdStrategyChanged() { _init(); }
    void refreshOnCountryChanged() { _init(); }
    void readEcpmFromServer();

    // Returns the price of the last bid for the ad. If the ad has no bidder, returns its price in the tables.
    float getEcpmForAdKey(const std::string& adKey) const;
    std::optional<float> getTablePrice(const std::string& adKey) const;
    // Changes the ad's price in the tables. The new price is stored for later runs.
    void setEcpmForAdKey(const std::string& adKey, float ecpm);
    // The last bid for the ad; null if the ad has no bidder.
    const AdBid* getBid(const std::string& adKey) const;
    void setBid(const std::string& adKey, const AdBid& bid) { _bids[adKey] = bid; }
    // Returns the lowest bid that is accepted for the ad. Returns 0 if the tables name no such bid, or if the
    // ad has no bidder.
    float getBidderDefaultEcpm(const std::string& adKey) const;
    float getAmazonPrice(const std::string& slot) const;  // the price of a slot at Amazon; -1 if unknown

    std::string _country;  // the player's country; empty while it is unknown

private:
    AdWorthUtils() = default;

    void _initAmazonCmp();
    void _init();
    void _onCountryReallyChanged(const std::string& country);
    void _getCountryFromIp1();
    void takeServerPrices(const json11::Json& reply);
    void savePrices() const;

    Prices _ecpmMap;
    std::map<std::string, AdBid> _bids;  // the last bids, by ad key
    Prices _bidderDefaultEcpmMap;
    Prices _amazonPriceMap;
    CountryCallback _countryCallback;
};

}  // namespace ad
