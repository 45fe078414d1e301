/*
 * Computes the amount that an event sends and moves its counters on afterwards. The constructors
 * read the rule and the counter key and register the key. `getBeSentWorth` can then be asked once
 * per platform, and `updateData` has to follow after the last of them, because it changes the
 * counter that the amounts come from.
 */
#include "sdk/ads/event/AWEUpdates.h"

#include "sdk/ads/event/AdWorthEventDataUtils.h"

namespace ad::event {

namespace {

// An unknown name leaves `type` at its initial value, `unset` or `none`, with which `updateData`
// changes nothing.
template <class Type>
void readUpdateType(const std::map<std::string, Type>& names, const Members& members, Type& type) {
    const auto found = names.find(_initString("update", "", members));
    QXASSERT(found != names.end(), "【AWE】update设置错误！");
    if (found != names.end()) type = found->second;
}

}  // namespace

AWEWorthUpdate::AWEWorthUpdate(const Members& members) : key(_initInt("key", -1, members)) {
    using enum AWEWorthUpdateType;
    readUpdateType({{"minusInterval", minusInterval}, {"zero", zero}, {"none", none}}, members, type);
    value = _initFloat("value", 0, members, type == minusInterval);
    // Without an amount to subtract, the counter is set to 0. Otherwise the event would stay due for ever.
    if (type == minusInterval && value <= 0) type = zero;
    addCounterKey(kSendPlatformWorthKey, key);
}

float AWEWorthUpdate::getBeSentWorth(AWEWorthSendType sendType, float platformValue) const {
    // Must come before the counter is read, because `getUnsendWorthUSD` asserts that the key is
    // known. That read happens for each `sendType`, even for those that do not use it.
    if (key < 0 || type == AWEWorthUpdateType::unset) return 0;
    const float waiting = counters().getUnsendWorthUSD(key);
    switch (sendType) {
        case AWEWorthSendType::noSend:
            return 0;
        case AWEWorthSendType::interval:
            return value;
        case AWEWorthSendType::normal:
            return waiting;
        case AWEWorthSendType::x100:
            return waiting * 100;
        case AWEWorthSendType::sumPortion:
            return counters().getSumOfTheDailyValueComponentsUSD();
        case AWEWorthSendType::multiple:
            return waiting * platformValue;
        case AWEWorthSendType::fixed:
            return platformValue;
    }
    return 0;
}

// `zero` drops all waiting worth, while `minusInterval` keeps the rest: 0.7 dollars less 0.5 leave
// 0.2 towards the next send. `none` and `unset` change nothing.
void AWEWorthUpdate::updateData() const {
    if (type == AWEWorthUpdateType::zero) counters().updataWorthClear(key);
    if (type == AWEWorthUpdateType::minusInterval) counters().updataWorthMinusIntervalUSD(key, value);
}

AWETimeUpdate::AWETimeUpdate(const Members& members) : key(_initInt("key", -1, members)) {
    using enum AWETimeUpdateType;
    readUpdateType({{"addInterval", addInterval}, {"totalPlayTime", totalPlayTime}}, members, type);
    // The setting is in minutes and `interval` in seconds, so 5 becomes 300. The product is formed
    // in 64 bits to avoid an overflow.
    interval = toInt(int64_t{_initInt("value", 0, members, type == addInterval)} * 60);
    // With nothing to add, the stored moment would stand still, so it follows the play time
    // instead.
    if (type == addInterval && interval <= 0) type = totalPlayTime;
    addCounterKey(kSendPlatformTimeKey, key);
}

void AWETimeUpdate::updateData() const {
    if (key < 0 || type == AWETimeUpdateType::none) return;
    // `totalPlayTime` moves the moment to the present, `addInterval` one step on from the old
    // moment. With 600 stored, an interval of 300 and 1000 seconds played, the results are 1000
    // and 900.
    const int moment = type == AWETimeUpdateType::totalPlayTime
                           ? counters().totalGameSec
                           : toInt(int64_t{counters().getLastTimeStampSec(key)} + interval);
    counters().updateTimeStampSec(key, moment);
}

}  // namespace ad::event
