#pragma once

#include <cstdint>
#include <set>
#include <string>

#include "sdk/ads/event/AWECondition.h"
#include "sdk/ads/event/AWESendPlatform.h"

namespace ad::event {

// The moments at which events are checked.
enum class AWESendingTime : int32_t {
    update = 0,         // every three seconds
    dayFirstLogin = 1,  // when a new day begins, or at the day's first start of the game
    gameStart = 2,
    interShow = 3,
    interShouldShow = 4,
    adShow = 5,
};

// An event of "ad_worth_event.json", which tells ad networks what a player is worth: when it is due, and
// where it is sent. Main thread only.
class AdWorthEvent : public engine::Ref {
public:
    // Makes an event. Returns null if another event has the same number, or if the conditions in "init"
    // exclude this player.
    static AdWorthEvent* create(const Members& members, int number);

    bool isSendAtThisTime(AWESendingTime time) const { return sendingTimes.contains(time); }
    // Returns whether the event is due: its condition holds, and at least `minInterval` seconds have passed
    // since it was last sent. With `ignoreInterval` only the condition counts. While the event is being
    // checked, further calls return false, so that a condition may name its own event.
    bool checkEventSend(bool ignoreInterval);
    void sendMsgToPlatform();

    bool isEventHasBeenSent() const { return !eventName.empty() && sentCount > 0; }
    int getSentCount() const { return sentCount; }
    int getEventNumber() const { return number; }
    int getLastSendTime() const { return lastSendTime; }  // seconds since 1970; 0 if the event was never sent
    std::set<std::string> getSendPlatformNames() const { return sendPlatformNames; }
    std::string getLastSendTimeStampKey() const;

    bool init(const Members& members, int eventNumber);

private:
    bool isGateOpen(const Members& members) const;
    void _checkEventChange(const Members& members);
    void _initConditon(const Members& members);
    void _initSendPlatform(const Members& members);
    void _setSendingTime(const Members& members);
    void applyChange(const Members& change);

    void _updateEvent();
    void _updateEventStatus();
    void _updateLastSendTimeStamp();

    std::string eventName;  // the event's name, and the key under which `sentCount` is stored
    int sentCount = -1;
    int number = -1;
    int lastSendTime = -1;
    int minInterval = 0;  // seconds that must pass between two sends
    engine::RefPtr<AWECombinedCondition> condition;
    std::set<std::string> sendPlatformNames;
    engine::RefPtr<AWESendPlatform> sendPlatform;
    std::set<AWESendingTime> sendingTimes;
    bool isBeingChecked = false;

    // Checked after each send. Once this condition holds, `pendingChange` replaces settings of the event.
    engine::RefPtr<AWECombinedCondition> trigger;
    Members pendingChange;
};

}  // namespace ad::event
