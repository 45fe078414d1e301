// Conditions on facts about the player, and on whether other events are due or were sent.

#include <algorithm>

#include "AdSource/AdSourceUtils.h"
#include "sdk/ads/event/AWECondition.h"
#include "sdk/ads/event/AdWorthEvent.h"
#include "sdk/ads/event/AdWorthEventDataUtils.h"
#include "sdk/ads/event/AdWorthEventUtils.h"
#include "sdk/ads/event/DayRange.h"
#include "sdk/ads/event/Pattern.h"
#include "sdk/ads/shows/AdWorthDataUtils.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/core/KestroGame.h"
#include "sdk/core/Parts.h"

using json11::Json;

namespace ad::event {

namespace {

std::vector<std::string> readTexts(const Members& members, const std::string& name) {
    std::vector<std::string> texts;
    const auto list = members.find(name);
    if (list == members.end()) return texts;
    for (const Json& text : list->second.array_items()) texts.push_back(text.string_value());
    return texts;
}

bool contains(const std::vector<std::string>& texts, const std::string& text) {
    return std::find(texts.begin(), texts.end(), text) != texts.end();
}

std::string channel() {
    return adsource::AdSourceUtils::getInstance()->getCurrentChannel();
}
std::string subChannel() {
    return adsource::AdSourceUtils::getInstance()->getCurrentSubChannelFrom();
}

// Holds when the pattern "regex" fits the whole text that the function `name` returns.
template <std::string (*name)()>
class NamePattern : public AWESingleCondition {
public:
    explicit NamePattern(const Members& members) : pattern(_initString("regex", "", members)) {}
    bool getResult(const AdWorthEvent&) override { return pattern.fits(name()); }

private:
    Pattern pattern;
};

}  // namespace

class AWECFirstDayPlayTimeOver20 : public AWESingleCondition {
public:
    explicit AWECFirstDayPlayTimeOver20(const Members&) {}
    bool getResult(const AdWorthEvent&) override {
        constexpr int longPlay = 1200;
        return counters().firstDay20MinsRecorded > 0 || days().getPlayTimeInDaySec(0, false) >= longPlay;
    }
};

class AWECUserGroup : public AWESingleCondition {
public:
    explicit AWECUserGroup(const Members& members) : value(_initInt("value", -1, members)) {}
    bool getResult(const AdWorthEvent&) override { return KestroGame::getInstance()->getGroup() == value; }

private:
    int value;
};

// Holds when the game has stored the value true under the key that the setting "key" names.
class AWECCustom : public AWESingleCondition {
public:
    explicit AWECCustom(const Members& members) : key(_initString("key", "", members)) {}
    bool getResult(const AdWorthEvent&) override { return !key.empty() && store().getBool(key); }

private:
    std::string key;
};

class AWECCountry : public AWESingleCondition {
public:
    explicit AWECCountry(const Members& members) : include(readTexts(members, "include")) {}
    bool getResult(const AdWorthEvent&) override {
        return contains(include, AdWorthUtils::getInstance()->knownCountry());
    }

private:
    std::vector<std::string> include;
};

class AWECAppType : public AWESingleCondition {
public:
    explicit AWECAppType(const Members& members) : types(readTexts(members, "types")) {}
    bool getResult(const AdWorthEvent&) override { return contains(types, appConfig().getAppType()); }

private:
    std::vector<std::string> types;
};

using AWECChannelName = NamePattern<channel>;
using AWECSubChannelName = NamePattern<subChannel>;

// Holds when the player's ads have earned as much as it costs to win a new player in the same country.
class AWECCostRecovery : public AWESingleCondition {
public:
    explicit AWECCostRecovery(const Members&) {}
    bool getResult(const AdWorthEvent&) override {
        const float cost = counters().getCountryWorth(AdWorthUtils::getInstance()->knownCountry());
        return cost > 0 && cost <= AdWorthDataUtils::getInstance()->getUserTotalAdWorth() / 1000;
    }
};

// Holds when the event was not sent today. Also holds when the last send seems to lie in the future, because
// the device's clock was wrong.
class AWECOnlyOnceADay : public AWESingleCondition {
public:
    explicit AWECOnlyOnceADay(const Members&) {}
    bool getResult(const AdWorthEvent& event) override {
        return tool().getIntervalDayForFirstLaunchUTC(event.getLastSendTime()) !=
               tool().getIntervalDayForFirstLaunchUTC();
    }
};

class AWECTodayInDateRange : public AWESingleCondition {
public:
    explicit AWECTodayInDateRange(const Members& members) : range(members), type(readDayType(members)) {}
    bool getResult(const AdWorthEvent&) override {
        return range.isValid() && range.contains(getUserDays(type));
    }

private:
    DayRange range;
    TimeType type;
};

// With "value" true, holds when an event was sent before; otherwise, when the event was never sent. "idx" or
// "name" chooses the event; without both, it is the event that is being checked.
class AWECHasBeenSent : public AWESingleCondition {
public:
    explicit AWECHasBeenSent(const Members& members)
        : number(_initInt("idx", -1, members, false)),
          name(_initString("name", "", members, false)),
          value(_initBool("value", false, members)) {}
    bool getResult(const AdWorthEvent& event) override { return hasBeenSent(event) == value; }

private:
    bool hasBeenSent(const AdWorthEvent& event) const {
        if (number != -1) return AdWorthEventUtils::getInstance()->getEventHasBeSent(number);
        if (!name.empty()) return store().getInt(name) > 0;
        return event.isEventHasBeenSent();
    }

    int number;
    std::string name;
    bool value;
};

// Holds when the condition of one of the listed events holds, even if that event was sent a moment ago.
class AWECOtherEvent : public AWESingleCondition {
public:
    explicit AWECOtherEvent(const Members& members) {
        const auto list = members.find("value");
        QXASSERT(list != members.end(), "【AWE】 配置文件缺少字段");
        if (list == members.end()) return;
        for (const Json& number : list->second.array_items()) numbers.push_back(number.int_value());
    }
    bool getResult(const AdWorthEvent&) override {
        return std::any_of(numbers.begin(), numbers.end(), [](int number) {
            return AdWorthEventUtils::getInstance()->getEventResult(number);
        });
    }

private:
    std::vector<int> numbers;
};

const ConditionTypes& factConditions() {
    static const ConditionTypes types = {{"firstDayPlayTimeOver20", make<AWECFirstDayPlayTimeOver20>},
                                         {"userGroup", make<AWECUserGroup>},
                                         {"custom", make<AWECCustom>},
                                         {"countrys", make<AWECCountry>},
                                         {"appType", make<AWECAppType>},
                                         {"channelName", make<AWECChannelName>},
                                         {"subChannelName", make<AWECSubChannelName>},
                                         {"costRecovery", make<AWECCostRecovery>},
                                         {"onlyOnceADay", make<AWECOnlyOnceADay>},
                                         {"todayInRange", make<AWECTodayInDateRange>},
                                         {"hasBeenSent", make<AWECHasBeenSent>},
                                         {"otherEvent", make<AWECOtherEvent>}};
    return types;
}

}  // namespace ad::event
