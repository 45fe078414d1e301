#pragma once
// The rules for this player's ads. Conditions decide which group the player belongs to, and each group has
// its sets of rules.

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "sdk/ads/rules/AdBiddingPool.h"
#include "sdk/ads/rules/AdBoundPriceAction.h"
#include "sdk/ads/rules/AdPauseShowAction.h"
#include "sdk/ads/rules/AdStopPreloadAction.h"
#include "sdk/ads/rules/Condition.h"

namespace ad {

class AdRuleGroup {
public:
    explicit AdRuleGroup(const json11::Json& config);

    bool evaluate() const { return condition->evaluate(); }
    std::string getName() const { return name; }
    std::vector<std::string> getRuleSets() const { return ruleSets; }

private:
    std::string name;
    std::vector<std::string> ruleSets;  // names of the group's sets of rules
    std::shared_ptr<KestroSDK::Condition> condition;
};

// Tells which ads may be loaded and shown for this player, and the lowest price that is accepted for each ad.
// All answers follow the rules of the group that `updateGroup` has found last. Main thread only.
class AdRule {
public:
    static AdRule* getInstance();

    // Reads the file of rules if there is one. Reads the file again whenever an update replaces it.
    AdRule();
    AdRule(const AdRule&) = delete;
    void init();

    void updateGroup();  // finds the player's group: the first whose condition holds

    // ---- Answers of the rules. Without rules, prices are 0 and all other answers are false or empty. Prices
    // are money for 1000 shows.

    float getBoundPrice(AdShowType showType, AdType adType, const std::string& adId) const;
    // Returns the lowest price that is accepted for a bid of Facebook: the price of `getBoundPrice`, but at
    // least `AdWorthUtils::getBidderDefaultEcpm`.
    float getFacebookBoundPrice(AdType type, AdShowType showType, const std::string& adKey) const;
    bool adShowTypeStopShow(AdShowType showType) const;
    bool stopPreload(AdShowType showType, AdType adType, const std::string& adId) const;
    bool isShowPausePage(AdShowType showType, const std::string& page) const;
    std::string getBiddingPoolAdId(AdType adType, float price) const { return pool->getAdId(adType, price); }

    std::string getGroupName() const;
    std::string getRuleSetNameStr() const;  // names of the sets of rules, each followed by a comma
    std::string getVersion() const { return version; }

private:
    template <class Action>
    using ByRuleSet = std::map<std::string, std::shared_ptr<Action>>;

    void _reset();
    void _addConfigUpdateListener();
    void readRuleSet(const std::string& name, const json11::Json& config);

    std::string version;
    std::vector<std::shared_ptr<AdRuleGroup>> groups;
    std::set<std::string> ruleSetNames;
    std::unique_ptr<AdBiddingPool> pool = std::make_unique<AdBiddingPool>();
    ByRuleSet<AdStopPreloadAction> stopPreloadActions;
    ByRuleSet<AdBoundPriceAction> boundPriceActions;
    ByRuleSet<AdBiddingPoolAction> biddingPoolActions;
    ByRuleSet<AdPauseShowAction> pauseShowActions;

    // The player's group and the actions of its rules. A pointer is null when the rules have no such action.
    // The objects belong to other members of `AdRule`.
    struct Active {
        const AdRuleGroup* group = nullptr;
        const AdStopPreloadAction* stopPreload = nullptr;
        const AdBoundPriceAction* boundPrice = nullptr;
        AdBiddingPoolAction* biddingPool = nullptr;
        const AdPauseShowAction* pauseShow = nullptr;
    };
    Active active;
};

}  // namespace ad
