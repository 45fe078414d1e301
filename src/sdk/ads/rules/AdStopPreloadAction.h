/*
 * Holds the bans that keep ads from being loaded. `AdStopPreloadAction` owns a list of methods
 * behind one interface, each with its own set of banned values that is filled in the constructor.
 * All of them get the same three arguments and look at one.
 */
#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "json11/json11.hpp"
#include "sdk/core/AdType.h"

namespace ad {

// One kind of ban. The action sees only this interface, so a new kind needs a subclass and a line
// in the action's constructor.
class AdStopPreloadMethod {
public:
    virtual ~AdStopPreloadMethod() = default;
    virtual bool isStopPreload(AdShowType showType, AdType adType, const std::string& adId) const = 0;
};

class AdBanFixAdIdMethod : public AdStopPreloadMethod {
public:
    explicit AdBanFixAdIdMethod(const json11::Json& ids) { initBanAdIds(ids); }
    bool isStopPreload(AdShowType, AdType, const std::string& adId) const override {
        // Ids must match exactly, including upper and lower case.
        return banned.contains(adId);
    }

private:
    void initBanAdIds(const json11::Json& ids);

    // A set, so an id that the rules list twice is kept once.
    std::set<std::string> banned;
};

class AdBanFixAdTypeMethod : public AdStopPreloadMethod {
public:
    explicit AdBanFixAdTypeMethod(const json11::Json& names) { initBanAdTypes(names); }
    bool isStopPreload(AdShowType, AdType adType, const std::string&) const override {
        return banned.contains(adType);
    }

private:
    void initBanAdTypes(const json11::Json& names);

    std::set<AdType> banned;
};

class AdBanFixAdShowTypeMethod : public AdStopPreloadMethod {
public:
    explicit AdBanFixAdShowTypeMethod(const json11::Json& names) { initBanAdShowTypes(names); }
    bool isStopPreload(AdShowType showType, AdType, const std::string&) const override {
        return banned.contains(showType);
    }

private:
    void initBanAdShowTypes(const json11::Json& names);

    std::set<AdShowType> banned;
};

// Tells which ads are not loaded under a set of rules.
class AdStopPreloadAction {
public:
    explicit AdStopPreloadAction(const json11::Json& config);
    virtual ~AdStopPreloadAction() = default;

    bool isStopPreload(AdShowType showType, AdType adType, const std::string& adId) const;

private:
    std::vector<std::shared_ptr<AdStopPreloadMethod>> methods;
};

}  // namespace ad
