#pragma once
// One message of "ad_worth_event.json": when it is due, and where it is sent.

#include <cstdint>
#include <set>
#include <string>

#include "sdk/ads/event/AWECondition.h"
#include "sdk/ads/event/AWESendPlatform.h"

namespace ad::event {

// When events are checked.
enum class AWESendingTime : int32_t {
    update = 0,         // every three seconds
    dayFirstLogin = 1,  // first on a new day
    gameStart = 2,
    interShow = 3,
    interShouldShow = 4,
    adShow = 5,
};

// On the main thread.
class AdWorthEvent : public engine::Ref {
public:
    // Null when the number is taken, or when "init" does not let this player have the event.
    static AdWorthEvent* create(const Members& members, int number);

    bool isSendAtThisTime(AWESendingTime time) const { return sendingTimes.contains(time); }
    // With `ignoreInterval` it may be due however recently it was sent. An event whose condition asks for the
    // event itself gets false there.
    bool checkEventSend(bool ignoreInterval);
    void sendMsgToPlatform();

    bool isEventHasBeenSent() const { return !eventName.empty() && sentCount > 0; }
    int getSentCount() const { return sentCount; }
    int getEventNumber() const { return number; }
    int getLastSendTime() const { return lastSendTime; }  // seconds since 1970; 0 when it never was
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

    std::string eventName;  // also the key of the sent count
    int sentCount = -1;
    int number = -1;
    int lastSendTime = -1;
    int minInterval = 0;  // seconds between two sends
    engine::RefPtr<AWECombinedCondition> condition;
    std::set<std::string> sendPlatformNames;
    engine::RefPtr<AWESendPlatform> sendPlatform;
    std::set<AWESendingTime> sendingTimes;
    bool isBeingChecked = false;

    // Once the trigger holds, the change replaces settings of the event.
    engine::RefPtr<AWECombinedCondition> trigger;
    Members pendingChange;
};

}  // namespace ad::event
