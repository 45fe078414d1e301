/*
 * Turns one section of the ad configuration, for one type of show, into the objects that load and
 * show ads. `readPoolInfo` and `readBiddersInfo` build the pools and bidders; `readPageInfo` needs
 * both results, because pages refer to them by network name. `rememberUnits` stands apart and just
 * lists the units for the statistics. Networks that may not be used at the moment of reading are
 * left out in all these steps.
 */
#include "sdk/ads/pages/AdUtilsReader.h"

#include <algorithm>

#include "engine/services/Log.h"
#include "sdk/ads/loading/AdPoolPreloader.h"
#include "sdk/ads/loading/PreloadStrategyDynamic.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/ads/units/AdAdapterFactory.h"
#include "sdk/ads/units/AdBidderFactory.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/Parts.h"

using json11::Json;

namespace ad {

namespace {

// Tells whether ads of this network may be used now. Ads of "ironsource" may not be used while another app
// plays music, because they would stop the music.
bool _isPlatformActive(const std::string& name) {
    // Asked anew on each call, so music that starts between two reads changes the answer. With
    // music playing, "ironsource" gives false and "admob" true.
    return name != "ironsource" || !platform().is3rdAppMusicPlaying();
}

// A value that is missing or is no string also counts as empty.
std::string textOr(const Json& text, const char* usual) {
    return text.string_value().empty() ? usual : text.string_value();
}

// Makes the strategy of this name for a pool. Returns null for an unknown name; the pool then loads no ads.
PreloadStrategy* createStrategy(const AdPool& pool, const std::string& name) {
    // The names are case-sensitive: "static" would end at the log line below and give null.
    if (name == "Static") return new PreloadStrategyStatic(pool._adKeys);
    if (name == "Dynamic") return new PreloadStrategyDynamic(pool._showType, pool._poolName, pool._adKeys);
    if (name == "Binary") return new PreloadStrategyBinary(pool._adKeys);
    engine::log("无法识别的预加载策略:%s", name.c_str());
    return nullptr;
}

AdPoolLoader* createLoader(const AdPool& pool, const std::string& strategyName, const std::string& timing) {
    PreloadStrategy* const strategy = createStrategy(pool, strategyName);
    if (!strategy) return nullptr;
    strategy->autorelease();
    auto* const loader = new AdPoolPreloader(pool._showType, pool._poolName, strategy, timing);
    loader->autorelease();
    return loader;
}

void remember(const AdIdInfo& unit) {
    AdWorthStatistic::getInstance()->insertValueToMap(unit.adKey, unit);
}

AdCheckChain* makeCheckChain(AdShowType showType, const Json& control) {
    AdCheckChain* const chain = AdCheckChain::create();
    switch (showType) {
        case AdShowType::INTERSTITIAL:
            return chain->initForIntersitialPage(control);
        case AdShowType::VIDEO:
            return chain->initForVideoPage(control);
        default:
            return chain->initForBannerPage(control);
    }
}

}  // namespace

void AdUtilsReader::rememberUnits() const {
    for (const auto& [platform, pool] : _section["pools"].object_items()) {
        if (!_isPlatformActive(platform)) continue;
        const AdType type = AdAdapterFactory::adTypeForPlatform(_showType, platform);
        // Units of a pool are numbered by their place in the list: three units get 0, 1 and 2. The
        // bidders below carry the priority from the configuration instead.
        int place = 0;
        for (const Json& unit : pool["ad_unit_list"].array_items())
            remember({unit.string_value(), _showType, type, platform, place++});
    }
    for (const auto& [platform, units] : _section["bidders"].object_items()) {
        if (!_isPlatformActive(platform)) continue;
        const AdType type = AdBidderFactory::adTypeForPlatform(_showType, platform);
        for (const auto& [adKey, priority] : units.object_items())
            remember({adKey, _showType, type, platform, priority.int_value()});
    }
}

void AdUtilsReader::readPoolInfo(engine::RefVector<AdPoolItem*>& items, AdPools& pools) const {
    _readPoolsConfig(items, pools);
    // Higher priorities come first, and equal ones keep the order in which they were read: 1, 3a,
    // 3b becomes 3a, 3b, 1. The sort covers the whole list, including items the caller already had
    // in it.
    items.stableSort([](const AdPoolItem* a, const AdPoolItem* b) { return a->priority > b->priority; });
}

void AdUtilsReader::_readPoolsConfig(engine::RefVector<AdPoolItem*>& items, AdPools& pools) const {
    QXASSERT(!_section["pools"].is_null(), "缺少配置pools", AssertLevel::Stop);
    for (const auto& [name, config] : _section["pools"].object_items()) {
        if (!_isPlatformActive(name)) continue;
        const Json strategy = config["preload_strategy"], units = config["ad_unit_list"];
        // Puts the pool's name into the complaint: for "admob" without units it reads
        // "池admob缺少广告单元", which says that pool admob lacks ad units.
        const auto demand = [pool = "池" + name](bool isMet, const char* complaint) {
            QXASSERT(isMet, pool + complaint, AssertLevel::Stop);
        };
        demand(config.is_object(), "配置错误");
        demand(!strategy.string_value().empty(), "缺少预加载策略");
        demand(!units.array_items().empty(), "缺少广告单元");

        auto* const pool = new AdPool(name, _showType);
        pool->autorelease();
        // Must run before `createLoader`, because the strategies are given `_adKeys` when they are
        // made and would otherwise get an empty list.
        _addAdUnitsToPool(*pool, units, items);
        // The timing is not checked above, so a pool may leave it out and then gets "Auto".
        pool->_poolPreloader =
            createLoader(*pool, textOr(strategy, "Static"), textOr(config["preload_timing"], "Auto"));
        pools.insert(name, pool);
    }
}

void AdUtilsReader::_addAdUnitsToPool(AdPool& pool, const Json& units,
                                      engine::RefVector<AdPoolItem*>& items) const {
    const std::string& platform = pool._poolName;
    int place = 0;
    for (const Json& unit : units.array_items()) {
        const std::string adKey = unit.string_value();
        auto* const item = new AdPoolItem(adKey, platform, place);
        item->autorelease();
        items.pushBack(item);
        pool._adKeys.push_back(adKey);
        // The result is not needed here; the call makes sure that the factory has an adapter for
        // the unit.
        AdAdapterFactory::getInstance()->getOrCreateAdapter(_showType, adKey, platform);
        ++place;
    }
}

void AdUtilsReader::readBiddersInfo(AdBidders& bidders) const {
    for (const auto& [platform, units] : _section["bidders"].object_items()) {
        if (!_isPlatformActive(platform)) continue;
        // Facebook's banner bidders get `_isShowOnlyInLevel` unless `setRefreshFacebook(true)`
        // came before; a later call changes them through the banner's own list.
        const bool isShowOnlyInLevel = _showType == AdShowType::BANNER && platform == "facebook" &&
                                       !AdUtils::shared()->getBannerAdUtils()->isRefreshFacebook();
        engine::RefVector<AdBidder*> list;
        for (const auto& [adKey, priority] : units.object_items()) {
            AdBidder* const bidder =
                AdBidderFactory::getInstance()->getOrCreateAdapter(_showType, platform, adKey);
            // Set but not cleared here, so a bidder that the factory already had otherwise keeps
            // its value.
            if (isShowOnlyInLevel) bidder->_isShowOnlyInLevel = true;
            list.pushBack(bidder);
        }
        bidders[platform] = list;
    }
}

// Makes the pages, except those for which the configuration names no conditions or no pools. Lowers
// `minPageLevel` to the lowest level at which one of these pages shows ads.
void AdUtilsReader::readPageInfo(const AdPools& pools, const AdBidders& bidders, AdPages& pages,
                                 int& minPageLevel) const {
    QXASSERT(!_section["pages"].is_null(), "无pages");
    for (const auto& [name, config] : _section["pages"].object_items()) {
        const Json control = config["ctrl"], sources = config["pools"];
        QXASSERT(!control.is_null(), "page没有ctrl信息");
        QXASSERT(!sources.is_null(), "page没有池信息");
        // Skips the page even if the checks above let the program go on.
        if (control.is_null() || sources.is_null()) continue;

        AdPools pagePools;
        engine::RefVector<AdBidder*> pageBidders;
        for (const Json& source : sources.array_items()) {
            const std::string& platform = source.string_value();
            const bool isHouseAd = _showType == AdShowType::INTERSTITIAL && platform == "kestro";
            // Must come before the check for a matching pool: the other readers left such networks
            // out, so that check would fail for them.
            if (!_isPlatformActive(platform)) continue;
            if (isHouseAd && !AdUtils::shared()->isInterstitialAdActivate()) continue;
            AdPool* const pool = pools.at(platform);
            const auto found = bidders.find(platform);
            QXASSERT(pool || found != bidders.end(), "无对应池");
            // A network can have a pool, bidders or both; with both, the page gets both.
            if (pool) pagePools.insert(platform, pool);
            if (found == bidders.end()) continue;
            for (AdBidder* bidder : found->second) pageBidders.pushBack(bidder);
        }
        // A start value of 10 and pages with levels 5 and 3 give 3. A page without "level" counts
        // as 0. Skipped pages do not reach this line.
        minPageLevel = std::min(minPageLevel, control["level"].int_value());
        auto* const page = new AdPage;
        page->autorelease();
        pages.insert(name, page->init(name, makeCheckChain(_showType, control), pagePools, pageBidders));
    }
}

}  // namespace ad
