#include "sdk/ads/pages/AdWorthRequestController.h"

#include <algorithm>
#include <array>
#include <cstdlib>

#include "engine/files/Codecs.h"
#include "json11/parseOrNull.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/ads/worth/AskCompany.h"
#include "sdk/core/Parts.h"
#include "sdk/core/Servers.h"
#include "sdk/core/TextFunctions.h"
#include "storage/UrlEncodeHelper.h"

using json11::Json;

namespace ad {

namespace {

constexpr char pricesKey[] = "AdWorthRequestController_SaveKey_AdEcpmMap";
constexpr float noPrice = -999;

constexpr int shortestBreak = 181;  // the fewest seconds between two requests
constexpr int fewestLevels = 5;     // the fewest levels between two requests

AdWorthUtils& worth() {
    return *AdWorthUtils::getInstance();
}

struct ShowTypeUnits {
    const char* name;  // the show type's name in the server's replies
    engine::RefVector<AdPoolItem*> units;
};

std::array<ShowTypeUnits, 3> allUnits() {
    const AdUtils& ads = *AdUtils::shared();
    return {{{"banner", ads.getBannerAdUtils()->getAllPoolMap()},
             {"inter", ads.getInterstitialUtils()->getAllPoolMap()},
             {"video", ads.getVideoUtils()->getAllPoolMap()}}};
}

float priceIn(const Json& value) {
    return value.is_number() ? static_cast<float>(value.number_value()) : noPrice;
}

void setPrice(const std::string& adKey, float price) {
    if (!adKey.empty()) worth().setEcpmForAdKey(adKey, price);
}

}  // namespace

AdWorthRequestController* AdWorthRequestController::getInstance() {
    static auto* const only = new AdWorthRequestController;
    return only;
}

void AdWorthRequestController::onLevelStart(int level) {
    if (!AdUtils::shared()->isInitialized() || !isCanRequest(level)) return;
    _lastRequestTime = tool().getCurTimeSec();
    _lastRequestLevel = level;
    sendRequestForEcpm("smaato");
}

// Tells whether prices may be requested now. The player's country must be known, and the last request must be
// long enough ago. If the last request was made in a classic game, the level's number must also differ enough
// from that game's. A change to a journey is always enough, because a journey's levels have numbers far below
// those of classic games.
bool AdWorthRequestController::isCanRequest(int level) const {
    return !worth().knownCountry().empty() && timeFrom(_lastRequestTime) >= shortestBreak &&
           (_lastRequestLevel < 1 || std::abs(level - _lastRequestLevel) >= fewestLevels);
}

void AdWorthRequestController::sendRequestForEcpm(const std::string& network) {
    const std::string package = platform().getPackageName();
    askCompany(Servers::current().floorPrices,
               "/getsmaatoecpm.php?country=" + UrlEncodeHelper::url_encode(worth()._country) +
                   "&packagename=" + UrlEncodeHelper::url_encode(package),
               [this, network](const std::string& body) { takeReply(network, body); });
}

// Takes the prices from the server's reply. An empty reply removes the prices that earlier replies have
// brought.
void AdWorthRequestController::takeReply(const std::string& network, const std::string& body) {
    const engine::Data text = engine::base64Decode(body);
    if (text.isNull()) return;
    if (text.size() == 0) return _checkPlatformAdIsExist();
    const Json prices = json11::parseOrNull(std::string(text.view()));
    if (!prices.is_object()) return;
    _setDataFromServer(network, prices);
    // The server may send an empty list in place of an empty table.
    if (prices.object_items().contains("floor_prices")) _parseAdFloor(prices["floor_prices"]);
}

// Takes one price for each show type, and gives it to the network's first unit of that type.
void AdWorthRequestController::_setDataFromServer(const std::string& platform, const Json& prices) {
    for (const auto& [name, units] : allUnits()) {
        const float price = priceIn(prices[name]);
        if (price < 0) continue;
        _adEcpmMap[platform + "_" + name] = price;
        const auto first = std::find_if(units.begin(), units.end(),
                                        [&](const AdPoolItem* unit) { return unit->poolName == platform; });
        if (first != units.end()) setPrice((*first)->adKey, price);
    }
    saveAdEcpmMap();
}

// Takes the prices of single units. Units without a new price keep their earlier one, except those of
// "smaato" and "pangle", which then have none.
void AdWorthRequestController::_parseAdFloor(const Json& prices) {
    _checkPlatformAdIsExist();
    for (const char* const name : {"banners", "inters", "videos"}) {
        for (const auto& [adKey, value] : prices[name].object_items()) {
            const float price = priceIn(value);
            if (price < 0) continue;
            _adEcpmMap[adKey] = price;
            setPrice(adKey, price);
        }
    }
    saveAdEcpmMap();
}

void AdWorthRequestController::_checkPlatformAdIsExist() {
    for (const ShowTypeUnits& type : allUnits()) {
        for (const AdPoolItem* const unit : type.units) {
            if (unit->poolName == "smaato" || unit->poolName == "pangle") setPrice(unit->adKey, noPrice);
        }
    }
    _adEcpmMap.clear();
}

void AdWorthRequestController::_readAdEcpmMap() {
    _adEcpmMap = readFloats(json11::parseOrNull(store().getText(pricesKey)));
}

void AdWorthRequestController::saveAdEcpmMap() const {
    store().setText(pricesKey, toText(_adEcpmMap));
}

}  // namespace ad
