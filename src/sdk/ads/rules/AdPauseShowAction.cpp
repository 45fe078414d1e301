/*
 * Decides whether the rules hold back a show type at the moment. `AdPauseShowAction` makes at most
 * one method from the configuration and passes each question on to it. The method with a fixed
 * time compares the gap since the last interstitial with a duration, while both methods read their
 * show types from the same "showTypes" setting.
 */
#include "sdk/ads/rules/AdPauseShowAction.h"

#include <algorithm>

#include "sdk/ads/rules/RuleNames.h"
#include "sdk/core/AdGlobalData.h"

using json11::Json;

namespace ad {

// The duration is kept in milliseconds: 30 seconds become 30000. The widening to 64 bits comes
// before the multiplication, because an `int` would overflow above 2147483 seconds.
AdPauseShowTypeFixTimeMethod::AdPauseShowTypeFixTimeMethod(const Json& config)
    : duration(int64_t{config["duration_seconds"].int_value()} * 1000) {
    constexpr char owner[] = "AdPauseFixPageMethod";
    checkConfig(config.is_object(), owner, "pausePages is not object");
    checkConfig(config["showTypes"].is_array(), owner, "showTypes is not array");
    initPauseShowTypes(config["showTypes"]);
    checkConfig(config["duration_seconds"].is_number(), owner, "duration is not number");
}

void AdPauseShowTypeFixTimeMethod::initPauseShowTypes(const Json& names) {
    paused = readShowTypes(names, "AdPauseFixShowTypeMethod");
}

bool AdPauseShowTypeFixTimeMethod::isShowPaused(AdShowType showType, const std::string&) const {
    // Only interstitials are timed here, so other show types are not paused by this method even if
    // the rules list them.
    if (showType != AdShowType::INTERSTITIAL || !paused.contains(showType)) return false;
    AdGlobalData& ads = *AdGlobalData::getInstance();
    // Before the first interstitial there is no gap to measure, so nothing is paused. With a
    // duration of 30000, a gap of 29999 pauses and a gap of 30000 no longer does.
    return ads._lastInterstitialShowTime > 0 && ads.getInterstitialGap() < duration;
}

AdPauseShowTypeNormalMethod::AdPauseShowTypeNormalMethod(const Json& config) {
    constexpr char owner[] = "AdPauseNormalPageMethod";
    checkConfig(config.is_object(), owner, "pausePages is not object");
    checkConfig(config["showTypes"].is_array(), owner, "showTypes is not array");
    initPauseShowTypes(config["showTypes"]);
}

void AdPauseShowTypeNormalMethod::initPauseShowTypes(const Json& names) {
    paused = readShowTypes(names, "AdPauseNormalShowTypeMethod");
}

AdPauseShowAction::AdPauseShowAction(const Json& config) {
    // If both settings are present, the fixed time wins. With neither, `methods` stays empty and
    // `isShowPaused` returns false.
    if (const Json& pause = config["pause_show_type_fix_time"]; pause.is_object()) {
        methods.push_back(std::make_shared<AdPauseShowTypeFixTimeMethod>(pause));
    } else if (const Json& always = config["pause_show_type_normal"]; always.is_object()) {
        methods.push_back(std::make_shared<AdPauseShowTypeNormalMethod>(always));
    }
}

bool AdPauseShowAction::isShowPaused(AdShowType showType, const std::string& page) const {
    return std::any_of(methods.begin(), methods.end(),
                       [&](const auto& method) { return method->isShowPaused(showType, page); });
}

}  // namespace ad
