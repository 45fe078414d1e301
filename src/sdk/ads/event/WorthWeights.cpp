// How much of an ad's worth counts for a worth key.

#include <algorithm>
#include <cmath>

#include "AdSource/AdSourceUtils.h"
#include "_Lib/ValueOf.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/event/ConfigReaders.h"
#include "sdk/ads/event/Pattern.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/Parts.h"
#include "sdk/tracking/GTUser.h"

using json11::Json;

namespace ad::event {

namespace {

using Steps = std::map<int, float>;
using enum WorthWeightMode;

const std::map<std::string, WorthWeightMode> modes = {{"loginDay", loginDay},
                                                      {"loginDayMax", loginDayMax},
                                                      {"dayTime", dayTime},
                                                      {"dayTimeExcDay0", dayTimeExcDay0},
                                                      {"dayTimeRank8_14", dayTimeRank8_14},
                                                      {"dayTimeRank1_60", dayTimeRank1_60},
                                                      {"playTimeRatioOfDay1", playTimeRatioOfDay1},
                                                      {"totalLoginDay", totalLoginDay},
                                                      {"subChannelWeight", subChannelWeight},
                                                      {"interShowRate", interShowRate},
                                                      {"days50Min", days50Min},
                                                      {"interShowRateSquare", interShowRateSquare},
                                                      {"dayTimeRank8_30", dayTimeRank8_30},
                                                      {"todayLoginCount", todayLoginCount},
                                                      {"dayTimeMax", dayTimeMax},
                                                      {"days50Min_right50", days50Min_right50},
                                                      {"days40Min", days40Min},
                                                      {"days30Min", days30Min}};

// Returns the weight of the highest step that the figure has reached, or 1 if it is below all steps.
float weightAt(const Steps& steps, int figure) {
    const auto above = steps.upper_bound(figure);
    return above == steps.begin() ? 1 : std::prev(above)->second;
}

float _getCoefLoginDay(const Steps& steps, int day) {
    return steps.empty() || day > steps.rbegin()->first ? 1 : weightAt(steps, day);
}

float _getCoefDayTimeExceptDay0(const Steps& steps, TimeType time) {
    constexpr int enoughSeconds = 1800;
    if (todayPlaySeconds(time) < enoughSeconds && getUserDays(time) == 0) return 0.5f;
    return weightAt(steps, todayPlayMinutes(time));
}

// Tells whether the player has played on enough days to rank yesterday's play time among them.
bool isRanked(TimeType time) {
    return getUserDays(time) >= 7 && days().getActiveLoginDays(time != TimeType::LOCAL) >= 4;
}

int rankOfYesterday(TimeType time) {
    return static_cast<int>(std::floor(days().getRankPercentForLastDay(time != TimeType::LOCAL)));
}

float _getCoefDayTimeRank8_n(const Steps& steps, TimeType time, int lastDay) {
    if (getUserDays(time) >= lastDay || !isRanked(time)) return 1;
    return weightAt(steps, rankOfYesterday(time));
}

// Returns the weight for yesterday's play time, by its rank among the player's days in percent. Returns 0.2
// if the player has played on too few days. From day 14 on, 101 is added to the rank, so that the table can
// have other steps for these days.
float _getCoefDayTimeRank1_60(const Steps& steps, TimeType time) {
    if (!isRanked(time)) return 0.2f;
    return weightAt(steps, rankOfYesterday(time) + (getUserDays(time) < 14 ? 0 : 101));
}

float _getCoefPlayTimeRatioOfDay1(const Steps& ratios) {
    const auto day1 = static_cast<float>(days().getPlayTimeInDaySec(1, true));
    const bool isReached = std::any_of(ratios.begin(), ratios.end(), [day1](const auto& step) {
        return step.second * day1 <= static_cast<float>(days().getPlayTimeInDaySec(step.first, true));
    });
    return isReached ? 1 : 0;
}

float _getCoefTotalLoginDay(const Steps& steps, TimeType time) {
    const auto found = steps.find(totalLogInDays(time));
    return found == steps.end() ? 1 : found->second;
}

float _getCoefSubChannelWeight(const Json::object& weights) {
    const std::string subChannel = adsource::AdSourceUtils::getInstance()->getCurrentSubChannelFrom();
    for (const auto& [expression, weight] : weights) {
        if (Pattern(expression).fits(subChannel)) return static_cast<float>(weight.number_value());
    }
    return 1;
}

// Returns the weight for `rate`, the share of the due interstitials that were shown: 0 if none was shown, 1
// if none was due. Otherwise returns the weight of the highest step that the rate, in whole percent, is
// above.
float _getCoefInterShowRate(const Steps& steps, float rate) {
    if (rate <= 0) return rate == 0 ? 0 : 1;
    return weightAt(steps, static_cast<int>(rate * 100) - 1);
}

float _getCoefInterShowRateSquare(float rate) {
    const auto root = static_cast<float>(std::min(std::max(rate, 0.0f) + 0.1, 1.0));
    return root * root;
}

float _getCoefDaysOverMin_n(const Steps& steps, int minutes) {
    return weightAt(steps, days().getDaysOverMinutes(minutes, false));
}

}  // namespace

void AdWorthEventDataUtils::worthWeightType::addKey(int key, WorthWeightMode mode) {
    QXASSERT(!keys.contains(key), "【AWE】key值重复！");
    keys[key] = mode;
}

void AdWorthEventDataUtils::createWorthRightType(const std::string& name, const Json::object& parameters) {
    weightTypes.try_emplace(name, worthWeightType{parameters, {}});
}

void AdWorthEventDataUtils::addWeightKey(int key, const std::string& typeName, const std::string& modeName) {
    QXASSERT(weightTypes.contains(typeName), "没有这种名称的加权! 检查配置文件的extra字段是否配置了此加权名");
    worthWeightType& type = weightTypes[typeName];
    const auto mode = modes.find(modeName);
    QXASSERT(mode != modes.end(), "不存在的加权方式");
    if (mode != modes.end()) type.addKey(key, mode->second);
}

void AdWorthEventDataUtils::addTotalSentRange(int key, float min, float max) {
    totalSentRanges[key] = {min, max};
}

float AdWorthEventDataUtils::_weightTheWorth(int key, float worth) const {
    for (const auto& [name, type] : weightTypes) {
        const auto mode = type.keys.find(key);
        if (mode != type.keys.end()) worth *= _getWeightCoefWithMode(key, mode->second, type.parameters);
    }
    return worth;
}

float AdWorthEventDataUtils::_getWeightCoefWithMode(int key, WorthWeightMode mode,
                                                    const Json::object& parameters) const {
    const TimeType time = valueOf(weightedWorthTimeType, key);
    const Steps steps = _jsonObject2IntFloatMap(parameters);
    switch (mode) {
        case loginDay:
            return _getCoefLoginDay(steps, getUserDays(time));
        case loginDayMax:
            return weightAt(steps, getUserDays(time));
        case dayTime:
        case dayTimeMax:
            return weightAt(steps, todayPlayMinutes(time));
        case dayTimeExcDay0:
            return _getCoefDayTimeExceptDay0(steps, time);
        case dayTimeRank8_14:
            return _getCoefDayTimeRank8_n(steps, time, 14);
        case dayTimeRank8_30:
            return _getCoefDayTimeRank8_n(steps, time, 30);
        case dayTimeRank1_60:
            return _getCoefDayTimeRank1_60(steps, time);
        case playTimeRatioOfDay1:
            return _getCoefPlayTimeRatioOfDay1(steps);
        case totalLoginDay:
            return _getCoefTotalLoginDay(steps, time);
        case subChannelWeight:
            return _getCoefSubChannelWeight(parameters);
        case interShowRate:
            return _getCoefInterShowRate(steps, getInterShowRate());
        case interShowRateSquare:
            return _getCoefInterShowRateSquare(getInterShowRate());
        case todayLoginCount:
            return weightAt(steps, todayLogin.getTodayLoginCount());
        case days50Min:  // 60 minutes, in spite of the name
            return _getCoefDaysOverMin_n(steps, 60);
        case days50Min_right50:
            return _getCoefDaysOverMin_n(steps, 50);
        case days40Min:
            return _getCoefDaysOverMin_n(steps, 40);
        case days30Min:
            return _getCoefDaysOverMin_n(steps, 30);
    }
    return 1;
}

// Returns how much of newly earned worth may be sent. Nothing may be sent until the total reaches the start
// of the key's range. Then all worth so far is sent at once. What goes beyond the end of the range is never
// sent.
float AdWorthEventDataUtils::_rangeByTotalSentWorth(int key, float worth, float oldTotal,
                                                    float newTotal) const {
    const auto range = totalSentRanges.find(key);
    if (range == totalSentRanges.end()) return worth;
    const float min = range->second.first * 1000, max = range->second.second * 1000;
    if (newTotal < min) return 0;
    const float counted = oldTotal < min ? std::min(max, newTotal) : newTotal <= max ? worth : max - oldTotal;
    return std::max(counted, 0.0f);
}

void sendFacebookPurchaseDebugGTData(int key, float total) {
    constexpr int watchedKey = 393, customInt = 24;
    if (key == watchedKey) {
        gtuser2::GTUser::getInstance()->QXInternalsetCustomInt(customInt, Json(total).int_value());
    }
}

}  // namespace ad::event
