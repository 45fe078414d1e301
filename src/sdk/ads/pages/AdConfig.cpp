#include "sdk/ads/pages/AdConfig.h"

#include <algorithm>
#include <string_view>

#include "AdSource/AdSourceData.h"
#include "AdSource/AdSourceUtils.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"
#include "sdk/ads/floors/StrategyConfigUtils.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/units/AdPlatformUtils.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/bridge/ZubGoogleRemoteConfig.h"
#include "sdk/core/KestroGame.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/Parts.h"

using json11::Json;
using zubgoogle::ZubGoogleRemoteConfig;

namespace ad {

namespace {

// Keys under which settings are stored. A stored setting takes effect when the configuration is loaded the
// next time.
constexpr char algorithmKey[] = "ZubDypricingAlgoType";
constexpr char runTypeKey[] = "ZubDypricingAlgoRunType";

constexpr float longestCountrySearch = 10;  // seconds that ads wait at most for the player's country
constexpr float longestBanner = 180;        // seconds that ads wait at most for the player's consent

// The channels that installations come from, by their numbers.
constexpr const char* channels[] = {"facebook",     "google", "push",   "unity",    "ironsource",
                                    "chartboost",   "vungle", "tapjoy", "applovin", "mintegral",
                                    "apple_search", "tiktok", "other",  "unknown"};

// The countries whose players are asked for consent: the European Union and the United Kingdom.
constexpr std::string_view consentCountries[] = {"AT", "BE", "BG", "CY", "CZ", "DE", "DK", "EE", "ES", "FI",
                                                 "FR", "GB", "GR", "HR", "HU", "IE", "IT", "LT", "LU", "LV",
                                                 "MT", "NL", "PL", "PT", "RO", "SE", "SI", "SK"};

std::string fileNameKey() {
    const adsource::AdSource source = adsource::AdSourceData::getInstance()->getMaxPrioritySource();
    if (source.fromType == adsource::FROM_NONE) return "file_path";
    return std::string("file_path_") + channels[source.getChannelPlatform()];
}

// Returns the key of the setting that names the configuration file for this device. Devices with little
// memory get fewer ads. A size below 1 MB means that the memory is not known.
std::string memoryFileNameKey() {
    const int megabytes = platform().getTotalMemory();
    if (megabytes < 1 || megabytes > 2000) return "file_path";
    return megabytes <= 1500 ? "file_path_no_ads" : "file_path_low_memory";
}

std::string configSection() {
    const int testValue = KestroGame::getInstance()->getAdTestValue();
    const bool isTested = appConfig().getConfigBoolValue("ab_test", "open", false) &&
                          appConfig().getAdTestGroup().count(testValue) > 0;
    return isTested ? "ab_test_" + std::to_string(testValue) : "ad_init";
}

void reportChanges(const Json::object& changes) {
    if (changes.empty()) return;
    zubAnalytics::ZubGoogleAnalytics::getInstance()->_onZubANACustomEvent("Remote_Updated", changes);
}

void later(float seconds, const char* key, std::function<void()> action) {
    engine::Director* const director = engine::Director::getInstance();
    director->getScheduler()->scheduleOnce([action = std::move(action)](float) { action(); }, director,
                                           seconds, key);
}

}  // namespace

void AdConfig::initAdConfig() {
    _checkAdmobBidUseSpecialBind();
    reloadAdConfig();
    ZubGoogleRemoteConfig::getInstance()->registeFetchCallBack(_fetchFinished);
}

void AdConfig::reloadAdConfig() {
    Mediation mediation{_mediation, _adFileName, _isDynamic};
    if (!_loadMediationTypeFromRemoteConfig(mediation)) _loadMediationTypeFromAppConfig(mediation);
    _mediation = mediation.name;
    _adFileName = mediation.fileName;
    _isDynamic = mediation.isDynamic;
    _loadAdStrategy();
}

void AdConfig::_checkAdmobBidUseSpecialBind() {
    const int bucket = tool().getABTestRandomInt("Zub_Ad_Admob_Bid_Special_Bind", 1, 100);
    if (appConfig().getBindSpecialWaterfallRatio() >= bucket) _useSpecialBind = true;
}

bool AdConfig::_loadMediationTypeFromRemoteConfig(Mediation& mediation) {
    Json types;
    if (!ZubGoogleRemoteConfig::getInstance()->getJson("MediationType", types).empty()) return false;
    const Json::object entry =
        types[std::to_string(KestroGame::getInstance()->getAdTestValue())].object_items();
    for (const char* key : {"mediation", "file_path", "use_dy_pricing"}) {
        if (entry.count(key) == 0) return false;
    }
    // Ignores settings that name a file which this version of the app does not have. The cloud sends the same
    // settings to all versions.
    if (!engine::FileUtils::getInstance()->fileExists(entry.at("file_path").string_value())) return false;
    mediation = {entry.at("mediation").string_value(), entry.at("file_path").string_value(),
                 entry.at("use_dy_pricing").bool_value()};
    return true;
}

// Chooses the configuration file: the file for the channel that the player came from, else the file for the
// device's memory, else the common file. When the channel is not known, prefers the common file.
void AdConfig::_loadMediationTypeFromAppConfig(Mediation& mediation) {
    const std::string section = configSection();
    mediation.isDynamic = appConfig().getConfigBoolValue(section, "use_dy_pricing", mediation.isDynamic);
    std::string fileName = appConfig().getConfigStringValue(section, memoryFileNameKey(), "");
    if (fileName.empty()) fileName = appConfig().getConfigStringValue(section, "file_path", "");
    mediation.fileName = appConfig().getConfigStringValue(section, fileNameKey(), fileName);
    mediation.name = mediation.fileName;
}

void AdConfig::_loadAdStrategy() {
    int algorithm = store().getInt(algorithmKey, static_cast<int>(AdStrategyType::Model));
    if (algorithm == static_cast<int>(AdStrategyType::Model) && !pricing().isAlgoRCAvailable()) {
        algorithm = static_cast<int>(AdStrategyType::InHouse);
    }
    store().setInt(algorithmKey, algorithm);
    _dyPricingAlgorithm = static_cast<AdStrategyType>(algorithm);

    int runType = store().getInt(runTypeKey);
    if (runType == 0) {
        runType = tool().randomInt(2, 3);
        store().setInt(runTypeKey, runType);
    }
    _dyPricingAlgoRunType = runType;
    _setAlgrithmString();
}

void AdConfig::_setAlgrithmString() {
    const char* const algorithm = _dyPricingAlgorithm == AdStrategyType::Model ? "rc_" : "dc_";
    _nowAdStrategyStr =
        _isDynamic ? "dynamic_" + (algorithm + std::to_string(_dyPricingAlgoRunType)) : "static";
}

// Stores the fetched settings. They take effect when the configuration is loaded the next time.
void AdConfig::_fetchFinished() {
    _sendMediationTypeUpdatedEvent();
    _updateAdLoadStrategy();
    if (!_isDownloading) finishUpdate();
}

void AdConfig::_sendMediationTypeUpdatedEvent() {
    Mediation fetched;
    _loadMediationTypeFromRemoteConfig(fetched);
    Json::object changes;
    if (!fetched.name.empty() && fetched.name != _mediation) {
        changes["b_mediation"] = _mediation;
        changes["a_mediation"] = fetched.name;
    }
    if (!fetched.fileName.empty() && fetched.fileName != _adFileName) {
        changes["b_filePath"] = _adFileName;
        changes["a_filePath"] = fetched.fileName;
        changes["b_isDynamic"] = _isDynamic;
        changes["a_isDynamic"] = fetched.isDynamic;
    }
    reportChanges(changes);
}

void AdConfig::_updateAdLoadStrategy() {
    Json config;
    if (!ZubGoogleRemoteConfig::getInstance()->getJson("DyPricingConfig", config).empty()) return;
    const Json group = config[std::to_string(KestroGame::getInstance()->getGroup())];
    if (group.is_null()) return;
    if (const Json strategy = group["strategy"]; !strategy.is_null()) {
        const AdStrategyType type =
            strategy.string_value() == "dc" ? AdStrategyType::InHouse : _prepareDownload(config);
        store().setInt(algorithmKey, static_cast<int>(type));
    }
    if (const Json runType = group["runType"]; !runType.is_null()) {
        store().setInt(runTypeKey, runType.int_value());
    }
}

// Returns how prices will be chosen when the configuration is loaded the next time. If that needs a newer
// model, starts to download it.
AdStrategyType AdConfig::_prepareDownload(const Json& config) {
    const Json files = config["RCFiles"];
    if (files.is_null()) {
        return pricing().isAlgoRCAvailable() ? AdStrategyType::Model : AdStrategyType::InHouse;
    }
    const std::string url = files["url"].string_value(), md5 = files["md5"].string_value();
    const Json version = files["ver"];
    if (url.empty() || md5.empty() || version.is_null()) return AdStrategyType::InHouse;
    if (pricing().getModelCurVersion() < version.int_value() && !pricing().isDownLoadConfigExisting(md5)) {
        _isDownloading = true;
        const auto done = [newest = version.int_value()](bool ok) {
            configDownloadCompletedCallback(newest, ok);
        };
        pricing().startDownloadRCConfigFile(url, md5, done);
    }
    return AdStrategyType::Model;
}

void AdConfig::configDownloadCompletedCallback(int version, bool ok) {
    _isDownloading = false;
    const AdStrategyType type = ok ? AdStrategyType::Model : AdStrategyType::InHouse;
    store().setInt(algorithmKey, static_cast<int>(type));
    if (ok) pricing().setModelConfigVersion(version);
    finishUpdate();
}

void AdConfig::finishUpdate() {
    _sendUpdateEndEvent();
    AdUtils::shared()->remoteConfigUpdateCompleted();
}

void AdConfig::_sendUpdateEndEvent() {
    Json::object changes;
    const auto compare = [&changes](const std::string& name, int before, int after) {
        if (before == after) return;
        changes["b_" + name] = before;
        changes["a_" + name] = after;
    };
    compare("algo", static_cast<int>(_dyPricingAlgorithm), store().getInt(algorithmKey));
    compare("runtype", _dyPricingAlgoRunType, store().getInt(runTypeKey));
    compare("model_ver", pricing().getModelCurVersion(), pricing().getModelConfigVersion());
    reportChanges(changes);
}

bool AdConfig::isEUCountry(const std::string& country) {
    return std::count(std::begin(consentCountries), std::end(consentCountries), country) > 0;
}

bool AdConfig::shouldShowGDPR() {
    return isEUCountry(AdWorthUtils::getInstance()->knownCountry());
}

void AdConfig::initGDPR() {
    _minBannerLevel = appConfig().getGDPRMinLevel();
    _privacyBannerChecked = false;
    AdPlatformUtils::initGDPRCMP(appConfig().getUsercentricsRulesetID());
}

// Asks for consent if the player's country demands it and the player has reached the level for it. From this
// level on, ads do not wait for ever: they start after a while, even if the country stays unknown or the
// player does not answer.
void AdConfig::autoCheckPrivacyBanner(int level) {
    if (_privacyBannerAutoShown || _privacyBannerChecked) return;
    const std::string country = AdWorthUtils::getInstance()->knownCountry();
    if (!country.empty() && !isEUCountry(country)) return AdPlatformUtils::autoShowPrivacyBanner(false);
    // Levels of a journey have numbers below 0. For these, the highest classic game that the player has
    // reached counts.
    const int game = level < 0 ? KestroUserData::getInstance()->getMaxLevel() : level;
    if (game < _minBannerLevel) return;

    AdWorthUtils::getInstance()->getCountry([](const std::string& found) {
        if (!_privacyBannerChecked) AdPlatformUtils::autoShowPrivacyBanner(isEUCountry(found));
        _privacyBannerAutoShown = true;
    });
    later(longestCountrySearch, "getCountryTimeoutCheck", [] {
        if (_privacyBannerAutoShown) return;
        _privacyBannerAutoShown = true;
        AdPlatformUtils::autoShowPrivacyBanner(false);
    });
    later(longestBanner, "autoCheckPrivacyBanner", [] {
        if (_privacyBannerChecked) return;
        _privacyBannerAutoShown = true;
        AdPlatformUtils::autoShowPrivacyBanner(false);
    });
}

void AdConfig::updateGDPRConsentCallBack() {
    _privacyBannerChecked = true;
    AdUtils::shared()->passGDPRCheck();
    adsource::AdSourceUtils::getInstance()->callGoogleS2SAPI();
}

void AdConfig::manualShowGDPRBanner() {
    AdPlatformUtils::manualShowGDPRBanner();
}

void AdConfig::setDebugMode(bool on) {
    AdPlatformUtils::setDebugMode(on);
}

}  // namespace ad
