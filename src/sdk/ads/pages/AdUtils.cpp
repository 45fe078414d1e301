/*
 * Starts the ad system and passes the game's life-cycle events to the objects for banners,
 * interstitials and videos. `init` waits for consent, then `initAdUitls` chooses and reads the
 * configuration, and only a complete reading sets `_isInitialized`, which preloading, model
 * reloading and resume ads require. Callers come in through `shared`, which answers with a proxy
 * while ads are switched off.
 */
#include "sdk/ads/pages/AdUtils.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/scene/scheduler.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/floors/StrategyConfigUtils.h"
#include "sdk/ads/pages/AdConfig.h"
#include "sdk/ads/pages/AdUtilsDisabledProxy.h"
#include "sdk/ads/pages/AdUtilsReader.h"
#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/ads/shows/KestroAdStatistics.h"
#include "sdk/ads/units/AdBidderFactory.h"
#include "sdk/ads/units/AdPlatformUtils.h"
#include "sdk/ads/units/AdServerBidPreloader.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/bridge/AdConditionGameResume.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/AdGlobalData.h"
#include "sdk/core/KestroServerConfig.h"
#include "sdk/core/Parts.h"
#include "sdk/core/SettingNumber.h"
#include "sdk/core/TextFunctions.h"

using json11::Json;

namespace ad {

namespace {

constexpr char enabledKey[] = "adutils_isase_2938";
constexpr char oldestVersion[] = "10.0.0";
constexpr int facebook = 9;  // the number of the network Facebook in the configuration

constexpr float longestFetch = 15;   // seconds that ads wait for the cloud's settings in the game's first run
constexpr float resumeDelay = 0.3f;  // seconds between the player's return and the ad
constexpr double longestResume = 4;  // seconds after the player's return until it is too late for an ad

// Tests for the key, not for its value: a key that holds null counts as found. The result still
// matters after the assertion, because callers use it to stop reading.
bool has(const Json& object, const char* key, const char* complaint) {
    const bool found = object.object_items().count(key) > 0;
    if (!found) QXASSERT(false, complaint, AssertLevel::Stop);
    return found;
}

}  // namespace

// The switch is read at each call, so turning ads off or on takes effect at the next `shared()`; a
// pointer kept from earlier may be the wrong one of the two. Neither object is ever deleted, so
// scheduled callbacks may hold `this`.
AdUtils* AdUtils::shared() {
    static auto* const real = new AdUtils(new AdUtilsVideo, new AdUtilsInterstitial, new AdUtilsBanner);
    if (real->_isAdSystemEnabled) return real;
    static auto* const proxy = new AdUtilsDisabledProxy(real);
    return proxy;
}

// The switch comes from the store, so a saved choice survives a restart. With nothing saved, ads
// are on.
AdUtils::AdUtils(AdUtilsVideo* video, AdUtilsInterstitial* interstitial, AdUtilsBanner* banner)
    : _videoUtils(video),
      _interstitialUtils(interstitial),
      _bannerUtils(banner),
      _isAdSystemEnabled(store().getBool(enabledKey, true)) {}

float AdUtils::getAvgPriceOfAdShow(AdShowType type, int count) const {
    return KestroAdStatistics::getInstance()->getAvgPriceOfAdShow(type, count);
}

float AdUtils::getCurrentMaxReadyPrice(AdShowType type, const std::string& page) const {
    switch (type) {
        case AdShowType::BANNER:
            return _bannerUtils->getMaxReadyPrice(page);
        case AdShowType::INTERSTITIAL:
            return _interstitialUtils->getMaxReadyPrice(page);
        case AdShowType::VIDEO:
            return _videoUtils->getMaxReadyPrice(page);
        default:
            // A negative price marks a show type that none of the three objects handles, unlike
            // the 0 that a full-screen page gives when no ad is ready.
            return -1;
    }
}

// If `type` is a type of Facebook's bidders, returns the object that shows such ads. Otherwise returns null.
const AdShowUtils* AdUtils::utilsOfBidder(AdType type) const {
    switch (type) {
        case AdType_Banner_Facebook_Bid:
            return _bannerUtils;
        case AdType_Video_Facebook_Bid:
            return _videoUtils;
        case AdType_Interstitial_Facebook_Bid:
            return _interstitialUtils;
        default:
            return nullptr;
    }
}

// Finds the unit whose table price lies closest below the bidder's last price. For a bidder at 5
// and units at 3, 4.5 and 6 the differences are 2, 0.5 and -1, so the unit at 4.5 is returned. The
// given key comes back unchanged if it belongs to no Facebook bidder or no unit is cheaper.
std::string AdUtils::getAdKeyPriceLessThanBidder(const std::string& adKey) const {
    const AdBidder* const bidder = AdBidderFactory::getInstance()->getBidder(adKey);
    const AdShowUtils* const utils = bidder ? utilsOfBidder(bidder->_adapter->_adType) : nullptr;
    if (!utils) return adKey;
    std::string nearest = adKey;
    float smallest = 0;
    for (const AdPoolItem* const unit : utils->getAllPoolMap()) {
        const std::optional<float> price = AdWorthUtils::getInstance()->getTablePrice(unit->adKey);
        if (!price) continue;
        const float difference = bidder->_lastPrice - *price;
        // A `smallest` of 0 means that nothing was found yet. Units at the bidder's own price or
        // above are skipped, and of two equally near units the first stays.
        if (!(difference > 0) || (smallest > 0 && difference >= smallest)) continue;
        smallest = difference;
        nearest = unit->adKey;
    }
    return nearest;
}

// Starts the ads. In the game's first run, waits some seconds before that, so that settings from the cloud
// can arrive. Does not wait if the lowest prices for ads are fixed.
void AdUtils::init() {
    // A call before consent returns without setting `_isInitStarted`, so `passGDPRCheck` can try
    // again. Once set, the flag keeps further calls from starting a second time while the delayed
    // start is pending.
    if (!appConfig().isUseAdSdk() || !_isGDPRPassed || _isInitStarted) return;
    _isInitStarted = true;
    AdGlobalData::getInstance()->onGameLaunch();
    if (kept().isFirstLaunchGame() && AdConfig::_isDynamic) {
        _delayInit(longestFetch);
    } else {
        initAdUitls();
    }
}

void AdUtils::rememberUnits() {
    AdWorthStatistic::getInstance()->init();
    const Json ads = KestroServerConfig::getInstance()->getJsonServerConfig()["ad"];
    AdUtilsReader(AdShowType::BANNER, ads["banners"]).rememberUnits();
    AdUtilsReader(AdShowType::INTERSTITIAL, ads["interstitials"]).rememberUnits();
    AdUtilsReader(AdShowType::VIDEO, ads["videos"]).rememberUnits();
}

void AdUtils::_delayInit(float seconds) {
    engine::scheduler().scheduleOnce([this](float) { initAdUitls(); }, this, seconds,
                                     "adutils_wait_for_fetch");
}

void AdUtils::initAdUitls() {
    // The configuration is chosen and reloaded before anything below reads it.
    AdConfig::reloadAdConfig();
    KestroServerConfig::getInstance()->reloadConfig();
    AdWorthUtils::getInstance()->refreshOnAdStrategyChanged();
    rememberUnits();  // called again, because the configuration may have changed since the launch
    // After a failed reading `_isInitialized` stays false, which keeps resume ads, preloading and
    // model reloading off.
    if (!readConfig(KestroServerConfig::getInstance()->getJsonServerConfig())) return;
    AdServerBidPreloader::getInstance()->startRequest();
    if (AdConfig::_isDynamic) pricing().dropConfigCache();
    _isInitialized = true;
}

// Reads the parts of the configuration in order. Stops and returns false when a part is missing.
bool AdUtils::readConfig(const Json& config) {
    QXASSERT(!config.is_null(), "广告配置为空", AssertLevel::Stop);
    // Also turns away a null configuration if the assertion lets the run go on, since json11
    // yields null for the members of a null value.
    if (!config["version"].is_string() || !config["ad"].is_object()) return false;
    QXASSERT(compareWithMinVersion(config["version"].string_value(), oldestVersion),
             "ad.json 配置文件version低于最低版本号", AssertLevel::Stop);
    const Json ads = config["ad"];
    if (AdConfig::_isDynamic) pricing().initConfigFile();
    if (!has(ads, "platform_ids", "没有platform配置")) return false;
    // Networks are set up before the sections, because reading the interstitials or videos starts
    // to load ads at once.
    _initPlatformAppId(ads["platform_ids"]);
    // Must precede the sections too: it sets the refresh time handed to the banners and the
    // preloader type used when a section is read.
    if (!has(ads, "global", "没有全局配置信息") || !_readGlobalConfig(ads["global"])) return false;
    if (!has(ads, "banners", "没有Banner配置")) return false;
    _bannerUtils->init(ads["banners"], _bannerRefreshTime);
    if (!has(ads, "interstitials", "没有插屏配置")) return false;
    _interstitialUtils->init(ads["interstitials"]);
    if (!has(ads, "videos", "没有奖励视频配置")) return false;
    _videoUtils->init(ads["videos"]);
    return true;
}

void AdUtils::_initPlatformAppId(const Json& networks) {
    for (const Json& network : networks.array_items()) {
        const int number = network["p"].int_value();
        const std::string appId = network["aid"].string_value();
        // The shorter call keeps a missing "extra" from being passed on as an empty text.
        if (network["extra"].is_null()) {
            AdPlatformUtils::initPlatformAdapters(number, appId);
        } else {
            AdPlatformUtils::initPlatformAdapters(number, appId, network["extra"].string_value());
        }
        if (number == facebook) AdConfig::_facebookAppId = appId;
    }
}

bool AdUtils::_readGlobalConfig(const Json& settings) {
    if (!has(settings, "showGap", "没有插屏展示间隔配置")) return false;
    _showGap = numberOr(_showGap, settings["showGap"]);
    if (!has(settings, "bci", "没有banner刷新间隔配置")) return false;
    _bannerRefreshTime = numberOr(_bannerRefreshTime, settings["bci"], 1);
    _requestTimeOut = numberOr(_requestTimeOut, settings["request_time_out"], 1);
    if (const Json type = settings["preload_type"]; !type.is_null()) {
        // The position is the stored number: "serial" gives 0, "parallel" 1. Reordering the names
        // would change the type given to `AdPreloader::create`. An unknown name leaves the former
        // type in place.
        constexpr const char* types[] = {"serial", "parallel", "parallel_and_auction_by_admob"};
        const auto found = std::find(std::begin(types), std::end(types), type.string_value());
        QXASSERT(found != std::end(types), "不存在的preload_type");
        if (found != std::end(types)) _adPreloaderType = static_cast<int>(found - std::begin(types));
    }
    return true;
}

void AdUtils::passGDPRCheck() {
    // Noted even while ads are off, so that a later `enableAdSystem` can start them.
    _isGDPRPassed = true;
    if (_isAdSystemEnabled) init();
}

void AdUtils::enableAdSystem(bool save) {
    _isAdSystemEnabled = true;
    if (save) store().setBool(enabledKey, true);
    if (!_isInitialized) init();
}

void AdUtils::disableAdSystem(bool save) {
    // Tears nothing down; `shared` merely starts to return the proxy. Without `save`, the next
    // launch goes by the stored value again.
    _isAdSystemEnabled = false;
    if (save) store().setBool(enabledKey, false);
}

void AdUtils::remoteConfigUpdateCompleted() {
    if (!_isAdSystemEnabled) return;
    if (!_isInitialized) return init();
    // With model version 3 in use and 4 configured, the model is reloaded; with equal versions
    // nothing happens.
    if (AdConfig::_isDynamic && AdConfig::_dyPricingAlgorithm == AdStrategyType::Model &&
        pricing().getModelCurVersion() < pricing().getModelConfigVersion()) {
        reloadModel();
    }
}

void AdUtils::reloadModel() {
    if (!_isInitialized) return;
    _bannerUtils->reloadModel();
    _interstitialUtils->reloadModel();
    _videoUtils->reloadModel();
    // Comes last, once all three objects have reloaded; it updates the version that
    // `remoteConfigUpdateCompleted` compares.
    pricing().updateModelCurVersion();
}

void AdUtils::onPause() {
    // `onEnterForeground` relies on this mark to recognize a real return.
    AdConditionGameResume::shared()->setOnPauseState(true);
    pricing().onPause();
    event::AdWorthEventDataUtils::getInstance()->onPause();
    _bannerUtils->onPause();
    _interstitialUtils->onPause();
    _videoUtils->onPause();
}

void AdUtils::onResume() {
    // Runs first, so that `isResumeCanShow` is asked before the condition's own `onResume`.
    onEnterForeground();
    AdConditionGameResume::shared()->onResume();
}

void AdUtils::onEnterForeground() {
    AdConditionGameResume& condition = *AdConditionGameResume::shared();
    setAdShowing(false);
    setAdShowingVideo(false);
    pricing().onResume();
    // Without a pause before it, the call ends here. A second call for the same return therefore
    // schedules no further ad.
    if (!condition.getOnPauseState()) return;
    condition.setOnPauseState(false);
    event::AdWorthEventDataUtils::getInstance()->onResume();
    if (_isInitialized && condition.isResumeCanShow()) showResumeAd();
}

// Shows an ad to a player who has come back to the game. Waits a moment first: an ad that has covered the
// game sends its reports only now. If the player leaves again during the wait, no ad is shown.
void AdUtils::showResumeAd() {
    const auto show = [this, start = engine::Clock::seconds()](float) {
        // Measured with a clock of its own, as the scheduler's delay may stretch: a callback 0.5
        // seconds after the return goes on, one after 10 seconds gives up.
        if (engine::Clock::seconds() - start > longestResume) return;
        // Asked again, because reports that arrived during the wait may have changed the answer.
        if (!AdConditionGameResume::shared()->isResumeCanShow()) return;
        // A custom handler replaces the interstitial; the two never both run.
        if (_customOnResume) return _customOnResume(_onResumePage);
        _interstitialUtils->show(_onResumePage, nullptr);
    };
    engine::scheduler().scheduleOnce(show, this, resumeDelay, "ad_game_onResume");
}

void AdUtils::preloadAllAdWithPageCheckFalse() {
    if (!_isInitialized) return;
    _bannerUtils->preloadAllAdWithPageCheckFalse();
    _interstitialUtils->preloadAllAdWithPageCheckFalse();
    _videoUtils->preloadAllAdWithPageCheckFalse();
}

void AdUtils::setMuteAd(bool mute) {
    AdPlatformUtils::setMuteAd(mute);
}

}  // namespace ad
