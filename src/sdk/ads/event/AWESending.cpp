// Sends a worth event to its platforms.

#include <algorithm>
#include <cmath>
#include <iterator>

#include "AdSource/AdSourceUtils.h"
#include "AdSource/Conversions.h"
#include "engine/services/Log.h"
#include "sdk/ads/event/AWESendPlatform.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/event/AdWorthEventUtils.h"
#include "sdk/ads/shows/Worth.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"
#include "sdk/core/Thousandths.h"
#include "sdk/tracking/GTUser.h"

namespace ad::event {

namespace {

// The `facebookEvent` for which `sendToFacebook` also calls `sendFacebookPurchaseDebugEvent`.
constexpr int facebookPurchase = 8;

AdWorthEventUtils& events() {
    return *AdWorthEventUtils::getInstance();
}

// Returns the first placeholder, such as "${name}", or an empty text.
std::string findPlaceholder(const std::string& text) {
    // An empty "${}" is passed over and the search goes on behind its "${". In "a${}b${day}" the
    // first hit at 1 has its "}" at 3 and is skipped, and the second hit at 5 gives "${day}".
    for (size_t start = 0; (start = text.find("${", start)) != text.npos; start += 2) {
        const size_t end = text.find('}', start);
        // If no "}" follows this "${", none follows a later one either.
        if (end == text.npos) return {};
        if (end > start + 2) return text.substr(start, end + 1 - start);
    }
    return {};
}

}  // namespace

// The events must go out before the counters change, because the amounts are computed from those
// counters. With 0.7 dollars waiting and 0.5 to subtract, `normal` sends 0.7 and leaves 0.2. In
// the other order it would send 0.2.
void AWESendPlatform::sendMsgToPlatform() {
    _sendEvents();
    _updateSendedValueAndData();
}

void AWESendPlatform::_sendEvents() const {
    sendToGoogle();
    sendToFacebook();
    sendToFirebase();
    sendAdRevenue();
    sendToTiktok();
    sendToAdjust();
    addToCustomInt();
}

float AWESendPlatform::valueOf(const SentValue& value) const {
    // Tested first so that a fixed amount works without a `worthUpdate`, and also with one that
    // has no valid key, for which `getBeSentWorth` returns 0.
    if (value.type == AWEWorthSendType::fixed) return value.number;
    return worthUpdate ? worthUpdate->getBeSentWorth(value.type, value.number) : 0;
}

void AWESendPlatform::sendToGoogle() const {
    const std::string &token = counters().s2sDeviceToken, &link = counters().s2sLinkId;
    // The three reports are independent of each other, so one event can send all of them.
    if (googleEvent != 0) SendGoogleEvent(token, link, nullptr, static_cast<S2SEVENT_TYPE>(googleEvent));
    if (!googleCustomName.empty()) SendCustomEvent(token, link, googleCustomName, nullptr);
    if (googlePurchase > 0) SendGoogleEventInAppPurchase(token, link, nullptr, googlePurchase);
}

void AWESendPlatform::sendToFacebook() const {
    if (facebookCustom) {
        events().setFacebookCustomEventIdxAndValue(
            _checkIsNeedReplaceEventNameAndReplace(facebookCustom->name), valueOf(facebookCustom->value));
    }
    if (facebookEvent < 0) return;
    const float value = valueOf(facebookValue);
    events().setFacebookEventIdxAndValue(facebookEvent, value);
    if (facebookEvent == facebookPurchase) sendFacebookPurchaseDebugEvent(value);
}

void AWESendPlatform::sendToFirebase() const {
    if (firebaseName.empty()) return;
    auto& analytics = *zubAnalytics::ZubGoogleAnalytics::getInstance();
    const std::string name = _checkIsNeedReplaceEventNameAndReplace(firebaseName);
    // The choice rests on the type and on `worthUpdate`, not on the amount. An amount that comes
    // out as 0 is still reported as a purchase with a value.
    const bool hasValue = firebaseValue.type == AWEWorthSendType::fixed ||
                          (firebaseValue.type != AWEWorthSendType::noSend && worthUpdate);
    if (hasValue) {
        analytics.onZubAnalyticsEventPurchase(name, valueOf(firebaseValue));
    } else {
        analytics.onZubAnalyticsEventNoParam(name);
    }
}

// Reports `googleAROValue` to Firebase as if a banner had earned this amount.
void AWESendPlatform::sendAdRevenue() const {
    const float value = valueOf(googleAROValue);
    if (value <= 0) return;
    // `valueOf` gives dollars, and the call gets thousandths: 0.02 dollars are passed as 20.
    platform().sendFirebaseOnAdShowEvent("admob", "banner", "level_end", value * 1000);
}

void AWESendPlatform::sendToTiktok() const {
    if (!tiktok) return;
    events().sendTiktokEvent(_checkIsNeedReplaceEventNameAndReplace(tiktok->name), valueOf(tiktok->value));
}

void AWESendPlatform::sendToAdjust() const {
    if (!adjust) return;
    // The token is looked up under the finished name, after its placeholders have been replaced. A
    // name without a token sends nothing.
    const std::string token =
        events().getAdjustEventTokenWithName(_checkIsNeedReplaceEventNameAndReplace(adjust->name));
    if (!token.empty()) events().sendAdJustEvent(token, valueOf(adjust->value));
}

void AWESendPlatform::addToCustomInt() const {
    if (customIntPosition < 0 || customIntIncrease < 0) return;
    gtuser2::GTUser& user = *gtuser2::GTUser::getInstance();
    // The sum is formed in 64 bits, because two large `int` values could overflow before `toInt`
    // sees them.
    user.QXInternalsetCustomInt(customIntPosition,
                                toInt(int64_t{user.getCustomInt(customIntPosition)} + customIntIncrease));
}

void AWESendPlatform::_updateSendedValueAndData() const {
    if (worthUpdate) worthUpdate->updateData();
    if (timeUpdate) timeUpdate->updateData();
}

std::string AWESendPlatform::_checkIsNeedReplaceEventNameAndReplace(const std::string& name) const {
    std::string replaced = name, placeholder = findPlaceholder(name);
    if (placeholder.empty()) return replaced;
    // Cuts off "${" in front and "}" behind: "${LvAvgEcpm}" has 12 characters, and the 9 from
    // position 2 on are the name.
    const std::string value = _replaceEventName(placeholder.substr(2, placeholder.size() - 3));
    // Searches the replaced text again after each step. This ends because no value from
    // `_replaceEventName` contains a placeholder itself; a new kind of value must keep to that. An
    // unknown placeholder has an empty value and simply disappears, so "Worth_${x}" becomes
    // "Worth_".
    for (; !placeholder.empty(); placeholder = findPlaceholder(replaced)) {
        replaced.replace(replaced.find(placeholder), placeholder.size(), value);
    }
    return replaced;
}

std::string AWESendPlatform::_replaceEventName(const std::string& placeholder) const {
    if (placeholder == "LvAvgEcpm") return _replaceTypeLvAvgEcpm();
    if (placeholder == "day2WorthLevel") return _replaceTypeDayWorthLevel(2);
    if (placeholder == "day4WorthLevel") return _replaceTypeDayWorthLevel(4);
    return {};
}

// Returns the highest step that the average price of the player's first 20 interstitials has reached, in
// tenths: "06" stands for 0.6. For a price below all steps, returns the lowest step.
std::string AWESendPlatform::_replaceTypeLvAvgEcpm() const {
    // The steps must stay in ascending order, since `std::upper_bound` does a binary search.
    constexpr float brackets[] = {0.1f, 0.3f, 0.6f, 0.9f, 1.2f, 1.8f, 2.5f, 3.5f, 4.5f,
                                  5.5f, 6.5f, 7.5f, 8.5f, 10,   12,   14,   17,   20};
    // Finds the first step above the price, so the step before it is the one reached, and a price
    // equal to a step counts as reaching it. A price of 1.0 finds 1.2, goes back to 0.9 and gives
    // "09"; 20 or more gives "200".
    const float* const above =
        std::upper_bound(std::begin(brackets), std::end(brackets), counters().pre20InterAvgEcpm);
    const float bracket = above == std::begin(brackets) ? brackets[0] : *std::prev(above);
    // Rounds instead of cutting, because steps such as 0.9 have no exact `float` form and their
    // product could lie just below the whole number.
    return engine::format("%02d", static_cast<int>(std::lround(bracket * 10)));
}

// `day` only goes into the text; the level is the one stored for the event's worth counter. For
// day 2, level 3 gives "Day2_Value3" and level 1.5 gives "Day2_Value1_5", with the dot replaced.
// Without a `worthUpdate` there is no counter to ask, and the text is empty.
std::string AWESendPlatform::_replaceTypeDayWorthLevel(int day) const {
    if (!worthUpdate) return {};
    const float level = counters().getV3SendedWorthLevel(worthUpdate->getKey());
    const std::string text = engine::format(level == std::trunc(level) ? "%.0f" : "%.1f", level);
    return engine::format("Day%d_Value%s", day, replaceString(text, ".", "_").c_str());
}

void sendFacebookPurchaseDebugEvent(float value) {
    constexpr char totalKey[] = "facebook_purchase_debug";
    constexpr int totalInt = 25, channelInt = 23;
    constexpr const char* channels[] = {"RIG", "MIG", "NMG", "POG"};

    gtuser2::GTUser& user = *gtuser2::GTUser::getInstance();
    const float total = possibleWorth(store().getFloat(totalKey)) + value;
    store().setFloat(totalKey, total);
    // The total is reported before the channel is looked up, so a player from another channel
    // still has it recorded.
    user.QXInternalsetCustomInt(totalInt, thousandths(total));

    const std::string subChannel = adsource::AdSourceUtils::getInstance()->getCurrentSubChannelFrom();
    // The names are tried in the order of the array, and the first one that occurs anywhere in the
    // sub-channel wins.
    const auto found = std::find_if(std::begin(channels), std::end(channels), [&](const char* channel) {
        return subChannel.find(channel) != subChannel.npos;
    });
    if (found == std::end(channels)) return;
    // Channels are numbered from 1, so "RIG" is 1 and "POG" is 4.
    user.QXInternalsetCustomInt(channelInt, static_cast<int>(found - std::begin(channels)) + 1);
}

}  // namespace ad::event
