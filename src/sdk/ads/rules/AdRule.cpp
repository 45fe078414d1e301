/*
 * Loads the ad rules from a JSON file, picks the player's group, and answers questions about
 * lowest prices, bans and pauses. `init` clears the old state, reads the groups, the pool and the
 * sets of rules, and ends with `updateGroup`. That method points `active` at the first group that
 * holds and at the actions of its sets, which `groups` and the maps own. The answers at the end of
 * the file follow `active`, so the choice of group stays as it was until `updateGroup` runs again.
 */
#include "sdk/ads/rules/AdRule.h"

#include <algorithm>

#include "engine/files/FileUtils.h"
#include "sdk/ads/rules/RuleConditions.h"
#include "sdk/ads/rules/RuleNames.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/Parts.h"
#include "sdk/hot_update/FileUpdates.h"

using json11::Json;

namespace ad {

namespace {

constexpr char fileName[] = "ad_rule.json";
constexpr char kAdRuleSaveKey[] = "ad_rule_group";  // the name of the player's group is stored under this key

// Changes `found` only if this set of rules has such an action. Otherwise the result of an earlier
// set stays, which `updateGroup` relies on.
template <class Actions, class Action>
void find(const Actions& actions, const std::string& ruleSet, Action*& found) {
    const auto action = actions.find(ruleSet);
    if (action != actions.end()) found = action->second.get();
}

}  // namespace

// json11 gives an empty value for a missing key or a wrong type, so the members can be read first
// and checked afterwards.
AdRuleGroup::AdRuleGroup(const Json& config)
    : name(config["name"].string_value()), condition(parseConfig(config["condition"])) {
    constexpr char owner[] = "AdRuleGroup";
    checkConfig(config["name"].is_string(), owner, "name is not string");
    checkConfig(config["ruleSets"].is_array(), owner, "ruleSetName is not string");
    checkConfig(config["condition"].is_object(), owner, "condition is not object");
    for (const Json& ruleSet : config["ruleSets"].array_items()) {
        checkConfig(ruleSet.is_string(), owner, "ruleSetName is not string");
        // The order of the file is kept, because it decides which set of rules wins in
        // `updateGroup`.
        ruleSets.push_back(ruleSet.string_value());
    }
}

AdRule* AdRule::getInstance() {
    static AdRule only;
    return &only;
}

AdRule::AdRule() {
    if (!engine::FileUtils::getInstance()->fileExists(fileName)) return;
    init();
    _addConfigUpdateListener();
}

void AdRule::_addConfigUpdateListener() {
    // The callback must not run before the constructor is over: `getInstance` would then be
    // entered again while its static object is still being made.
    QXHotUpdate::listenForNewFile(fileName, [] { getInstance()->init(); });
}

void AdRule::_reset() {
    // Cleared first, because its bare pointers lead into the maps and groups that are emptied
    // below.
    active = {};
    // An empty pool, not null: `getBiddingPoolAdId` uses the pool without a check.
    pool = std::make_unique<AdBiddingPool>();
    stopPreloadActions.clear();
    boundPriceActions.clear();
    biddingPoolActions.clear();
    pauseShowActions.clear();
    groups.clear();
    ruleSetNames.clear();
    version.clear();
}

// Can run again at any time on the main thread. As the old rules are dropped before the file is
// read, a file that can't be parsed leaves the player without rules, not with the former ones.
void AdRule::init() {
    _reset();
    std::string problem;
    const Json config = Json::parse(engine::FileUtils::getInstance()->readText(fileName), problem);
    QXASSERT(problem.empty(), "【ADRule】配置文件解析出错，请检查配置文件");
    if (!problem.empty()) return;

    QXASSERT(config["version"].is_string(), "【ADRule】配置文件缺少version字段");
    version = config["version"].string_value();
    QXASSERT(config["groups"].is_array(), "【ADRule】配置文件缺少groups字段");
    for (const Json& group : config["groups"].array_items()) {
        groups.push_back(std::make_shared<AdRuleGroup>(group));
    }

    // The pool of ads is read before the sets of rules, because these sets need the pool.
    const Json& global = config["global_config"];
    QXASSERT(global.is_object(), "【ADRule】配置文件缺少global_config字段");
    QXASSERT(global["bidding_pool"].is_array(), "【ADRule】配置文件bidding_pool字段错误");
    pool = std::make_unique<AdBiddingPool>(global["bidding_pool"].array_items());

    QXASSERT(config["ruleSet"].is_object(), "【ADRule】配置文件缺少ruleSet字段");
    for (const auto& [name, ruleSet] : config["ruleSet"].object_items()) readRuleSet(name, ruleSet);
    // This check has to wait until all sets are read. A name without a set would add no action in
    // `updateGroup`.
    for (const auto& group : groups) {
        for (const std::string& name : group->getRuleSets()) {
            QXASSERT(ruleSetNames.contains(name), "【ADRule】配置文件中存在不存在的ruleSet");
        }
    }
    // Comes last, because it takes its pointers from the groups and maps filled above.
    updateGroup();
}

// The presence of a key decides whether an action is made, not the type of its value. A config
// that is no object has no keys, so it gives a set without actions, but its name still counts as
// known.
void AdRule::readRuleSet(const std::string& name, const Json& config) {
    const auto has = [&](const char* key) { return config.object_items().contains(key); };
    if (has("StopPreload")) {
        stopPreloadActions[name] = std::make_shared<AdStopPreloadAction>(config["StopPreload"]);
    }
    if (has("BoundPrice")) {
        boundPriceActions[name] = std::make_shared<AdBoundPriceAction>(config["BoundPrice"]);
    }
    if (has("BiddingPool")) {
        // The action gets a bare pointer to the pool, which `AdRule` owns. A new pool therefore
        // needs new pool actions too, as `init` makes them.
        biddingPoolActions[name] = std::make_shared<AdBiddingPoolAction>(config["BiddingPool"], pool.get());
    }
    if (has("PauseShow")) {
        pauseShowActions[name] = std::make_shared<AdPauseShowAction>(config["PauseShow"]);
    }
    ruleSetNames.insert(name);
}

void AdRule::updateGroup() {
    active = {};
    const auto holds = [](const auto& group) { return group->evaluate(); };
    const auto found = std::find_if(groups.begin(), groups.end(), holds);
    // No group holds: all pointers in `active` stay null, and the stored name is left as it is.
    if (found == groups.end()) return;
    active.group = found->get();

    const std::string name = active.group->getName();
    // The event is sent only if the name differs from the stored one, not at each call.
    if (store().getText(kAdRuleSaveKey) != name) {
        store().setText(kAdRuleSaveKey, name);
        zubAnalytics::ZubGoogleAnalytics::getInstance()->_onZubANACustomEvent(
            "UpdateAdRuleGroup", zubAnalytics::ZubGoogleAnalytics::Texts{{"bound_price_group", name}});
    }

    // If several sets of rules have an action of the same kind, the last one counts.
    for (const std::string& ruleSet : active.group->getRuleSets()) {
        // For example, if sets "a" and "b" both have a price action but only "a" has a pause
        // action, the price comes from "b" and the pause from "a".
        find(stopPreloadActions, ruleSet, active.stopPreload);
        find(boundPriceActions, ruleSet, active.boundPrice);
        find(biddingPoolActions, ruleSet, active.biddingPool);
        find(pauseShowActions, ruleSet, active.pauseShow);
    }
    // Only the pool action that won is updated, and this happens at each call, even if the group
    // is the same as before.
    if (active.biddingPool) active.biddingPool->update();
}

float AdRule::getBoundPrice(AdShowType showType, AdType adType, const std::string& adId) const {
    // Counts as 0 without a pool action, so a negative price from the rules can't get through the
    // `max` below. With 2.5 from the pool and 4 from the rules, the result is 4.
    const float ofPool = active.biddingPool ? active.biddingPool->getBoundPrice(adType, adId) : 0;
    if (!active.boundPrice) return ofPool;
    return std::max(ofPool, active.boundPrice->getBoundPrice(showType, adType, adId));
}

// Returns the lowest bid that is accepted from Facebook. The ad rules and the unit's settings each name a
// lowest price, and the higher of the two holds.
float AdRule::getFacebookBoundPrice(AdType type, AdShowType showType, const std::string& adKey) const {
    return std::max(AdWorthUtils::getInstance()->getBidderDefaultEcpm(adKey),
                    getBoundPrice(showType, type, adKey));
}

bool AdRule::stopPreload(AdShowType showType, AdType adType, const std::string& adId) const {
    return (active.biddingPool && active.biddingPool->isBanAdId(adType, adId)) ||
           (active.stopPreload && active.stopPreload->isStopPreload(showType, adType, adId));
}

bool AdRule::adShowTypeStopShow(AdShowType showType) const {
    if (!active.pauseShow) return false;
    return active.pauseShow->isShowPaused(showType, "") ||
           (active.stopPreload && active.stopPreload->isStopPreload(showType, AdType_Unknown, ""));
}

bool AdRule::isShowPausePage(AdShowType showType, const std::string& page) const {
    return active.pauseShow && active.pauseShow->isShowPaused(showType, page);
}

std::string AdRule::getGroupName() const {
    return active.group ? active.group->getName() : "";
}

std::string AdRule::getRuleSetNameStr() const {
    std::string names;
    if (!active.group) return names;
    for (const std::string& name : active.group->getRuleSets()) names += name + ",";
    return names;
}

}  // namespace ad
