#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "json11/json11.hpp"
#include "sdk/core/AdType.h"

namespace ad {

class AdPauseShowMethod {
public:
    virtual ~AdPauseShowMethod() = default;
    virtual bool isShowPaused(AdShowType showType, const std::string& page) const = 0;
};

// If the rules list interstitials, forbids them for some time after each interstitial that was shown in this
// run. Never forbids other ads.
class AdPauseShowTypeFixTimeMethod : public AdPauseShowMethod {
public:
    explicit AdPauseShowTypeFixTimeMethod(const json11::Json& config);
    bool isShowPaused(AdShowType showType, const std::string& page) const override;

private:
    void initPauseShowTypes(const json11::Json& names);

    std::set<AdShowType> paused;
    int64_t duration;  // milliseconds after an interstitial in which no other may be shown
};

// Forbids all ads of the show types that the rules list.
class AdPauseShowTypeNormalMethod : public AdPauseShowMethod {
public:
    explicit AdPauseShowTypeNormalMethod(const json11::Json& config);
    bool isShowPaused(AdShowType showType, const std::string&) const override {
        return paused.contains(showType);
    }

private:
    void initPauseShowTypes(const json11::Json& names);

    std::set<AdShowType> paused;
};

// Tells for which show types a set of rules forbids ads.
class AdPauseShowAction {
public:
    explicit AdPauseShowAction(const json11::Json& config);
    virtual ~AdPauseShowAction() = default;

    bool isShowPaused(AdShowType showType, const std::string& page) const;

private:
    std::vector<std::shared_ptr<AdPauseShowMethod>> methods;
};

}  // namespace ad
