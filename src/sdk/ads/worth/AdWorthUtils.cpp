#include "sdk/ads/worth/AdWorthUtils.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "AdSource/AdSourceUtils.h"
#include "_Lib/ValueOf.h"
#include "engine/files/FileUtils.h"
#include "json11/parseOrNull.h"
#include "sdk/ads/shows/NumbersByName.h"
#include "sdk/ads/worth/AdWorthLogSender.h"
#include "sdk/ads/worth/AskCompany.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/AdSettings.h"
#include "sdk/core/Parts.h"
#include "sdk/core/Servers.h"
#include "storage/UrlEncodeHelper.h"

using engine::FileUtils;
using json11::Json;

namespace ad {

namespace {

constexpr char pricesKey[] = "awu_2oi2_sc2";
// The country of the player's IP address is stored under this key.
constexpr char addressCountryKey[] = "awu_2oi2_ci1";

// Returns the country in a server's answer, such as "DE", or an empty text if the answer is something else.
std::string countryIn(std::string answer) {
    constexpr size_t longest = 3;
    constexpr char spaces[] = " \t\r\n";
    answer.erase(0, answer.find_first_not_of(spaces));
    answer.erase(answer.find_last_not_of(spaces) + 1);
    const auto isLetter = [](unsigned char character) { return std::isalpha(character) != 0; };
    const bool isCountry = answer.size() <= longest && std::all_of(answer.begin(), answer.end(), isLetter);
    return isCountry ? answer : "";
}

// Reads the tables of prices that come with the app.
Json readTables() {
    const FileUtils& files = *FileUtils::getInstance();
    const std::string file = AdSettings::_isDynamic ? "dynamic_ad/ad_worth.json" : "ad_worth.json";
    const bool found = files.fileExists(file);
    QXASSERT(found, "adworth::广告价值配置文件不存在", AssertLevel::Stop);
    if (!found) return {};
    const Json tables = json11::parseOrNull(files.readText(file));
    if (tables.is_object()) AdSettings::checkAdConfigPackageName(tables["package"].string_value(), file);
    return tables;
}

}  // namespace

// Returns the only object. Calls `_init` only after the object is made: `_init` tells some services the
// country, and these call `getInstance` themselves.
AdWorthUtils* AdWorthUtils::getInstance() {
    static AdWorthUtils* only = nullptr;
    if (!only) {
        only = new AdWorthUtils;
        only->_initAmazonCmp();
        only->_init();
    }
    return only;
}

void AdWorthUtils::_initAmazonCmp() {
    constexpr char file[] = "ad_amazon_worth.json";
    const FileUtils& files = *FileUtils::getInstance();
    if (files.fileExists(file)) _amazonPriceMap = readFloats(json11::parseOrNull(files.readText(file)));
}

// Finds the country and reads the prices. Prices that servers have sent, also in earlier runs, are preferred.
// Prices that came with the app fill the gaps.
void AdWorthUtils::_init() {
    if (!appConfig().isUseAdSdk()) return;
    _readCountry();
    if (_country.empty() && !AdSettings::_isDynamic) return;
    const Json tables = readTables();
    _ecpmMap = readFloats(json11::parseOrNull(store().getText(pricesKey)));
    _ecpmMap.merge(readFloats(AdSettings::_isDynamic ? tables["prices"] : tables["countries"][_country]));
    if (!_country.empty()) _bidderDefaultEcpmMap = readFloats(tables["bidder_default"][_country]);
}

const std::string& AdWorthUtils::knownCountry() {
    if (_country.empty()) _readCountry();
    return _country;
}

void AdWorthUtils::_readCountry() {
    for (const std::string& country :
         {adsource::AdSourceUtils::getInstance()->getCountryCode(), store().getText(addressCountryKey),
          store().getText("awu_2oi2_ci2"), store().getText("awu_2oi2_ci3")}) {
        if (!country.empty() && country != _country) return _onCountryReallyChanged(country);
    }
    _getCountryFromIp1();
}

void AdWorthUtils::_onCountryReallyChanged(const std::string& country) {
    _country = country;
    AdWorthLogSender::onAdWorthCountryGot(country);
    zubAnalytics::ZubGoogleAnalytics::getInstance()->onAdWorthCountryGot(country);
    readEcpmFromServer();
    std::exchange(_countryCallback, nullptr)(country);
}

// Asks a server where the player is. Does not wait for the answers to earlier questions: they may never come
// if the phone has changed its network since, and ads wait only a few seconds for the country.
void AdWorthUtils::_getCountryFromIp1() {
    askCompany(Servers::current().adAccount, "/adsaccount/www/getCountry.php",
               [this](const std::string& answer) {
                   const std::string country = countryIn(answer);
                   if (country.empty()) return;
                   store().setText(addressCountryKey, country);
                   if (country != _country) _init();
               });
}

void AdWorthUtils::getCountry(const CountryCallback& callback) {
    if (!_country.empty()) return callback(_country);
    _countryCallback = callback;
    _readCountry();
}

void AdWorthUtils::readEcpmFromServer() {
    if (_country.empty() && !AdSettings::_isDynamic) return;
    const std::string package = platform().getPackageName();
    const std::string country = AdSettings::_isDynamic ? "ALL" : _country;
    askCompany(Servers::current().adPrices,
               "/getecpm.php?packagename=" + UrlEncodeHelper::url_encode(package) +
                   "&country=" + UrlEncodeHelper::url_encode(country),
               [this](const std::string& reply) { takeServerPrices(json11::parseOrNull(reply)); });
}

// Takes the prices from a server's reply. Several tables of the reply may name the same ad; the last one
// counts.
void AdWorthUtils::takeServerPrices(const Json& reply) {
    if (reply.is_null()) return;
    Prices prices;
    for (const auto& [name, table] : reply.object_items()) {
        Prices earlier = std::exchange(prices, readFloats(table));
        prices.merge(earlier);
    }
    prices.merge(_ecpmMap);
    if (prices.empty()) return;
    _ecpmMap = std::move(prices);
    savePrices();
}

void AdWorthUtils::savePrices() const {
    store().setText(pricesKey, toText(_ecpmMap));
}

float AdWorthUtils::getEcpmForAdKey(const std::string& adKey) const {
    const AdBid* const bid = getBid(adKey);
    return bid ? bid->price : getTablePrice(adKey).value_or(0);
}

const AdBid* AdWorthUtils::getBid(const std::string& adKey) const {
    const auto bid = _bids.find(adKey);
    return bid == _bids.end() ? nullptr : &bid->second;
}

// Looks for the unit's price in the tables. If the tables lack the key, looks for the part of the key after
// its first "_".
std::optional<float> AdWorthUtils::getTablePrice(const std::string& adKey) const {
    auto found = _ecpmMap.find(adKey);
    const size_t prefix = adKey.find('_');
    if (found == _ecpmMap.end() && prefix != std::string::npos)
        found = _ecpmMap.find(adKey.substr(prefix + 1));
    if (found == _ecpmMap.end()) return std::nullopt;
    return found->second;
}

void AdWorthUtils::setEcpmForAdKey(const std::string& adKey, float ecpm) {
    _ecpmMap[adKey] = ecpm;
    savePrices();
}

float AdWorthUtils::getBidderDefaultEcpm(const std::string& adKey) const {
    return getBid(adKey) ? valueOf(_bidderDefaultEcpmMap, adKey) : 0;
}

float AdWorthUtils::getAmazonPrice(const std::string& slot) const {
    const auto found = _amazonPriceMap.find(slot);
    QXASSERT(found != _amazonPriceMap.end(), "配置文件出错!");
    return found == _amazonPriceMap.end() ? -1 : found->second;
}

}  // namespace ad
