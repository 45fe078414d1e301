#pragma once
// What each ad is worth to this player. Prices depend on his country.

#include <map>
#include <optional>
#include <string>

#include "engine/base/Handler.h"
#include "json11/json11.hpp"
#include "sdk/core/AdType.h"

namespace ad {

// What a bidder has bid last.
struct AdBid {
    AdType type = AdType_Unknown;
    float price = 0;               // as statistics count it
    std::string encryptedPrice{};  // as some networks name it
};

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

    // A bidder's price is what it has bid last, whatever the tables say.
    float getEcpmForAdKey(const std::string& adKey) const;
    std::optional<float> getTablePrice(const std::string& adKey) const;
    void setEcpmForAdKey(const std::string& adKey, float ecpm);  // also for the next runs
    const AdBid* getBid(const std::string& adKey) const;         // null when nobody bids with it
    void setBid(const std::string& adKey, const AdBid& bid) { _bids[adKey] = bid; }
    float getBidderDefaultEcpm(const std::string& adKey) const;  // below it a bid is not taken
    float getAmazonPrice(const std::string& slot) const;         // -1 for an unknown slot

    std::string _country;

private:
    AdWorthUtils() = default;

    void _initAmazonCmp();
    void _init();
    void _onCountryReallyChanged(const std::string& country);
    void _getCountryFromIp1();
    void takeServerPrices(const json11::Json& reply);
    void savePrices() const;

    Prices _ecpmMap;
    std::map<std::string, AdBid> _bids;  // of all bidders
    Prices _bidderDefaultEcpmMap;
    Prices _amazonPriceMap;
    CountryCallback _countryCallback;
};

}  // namespace ad
