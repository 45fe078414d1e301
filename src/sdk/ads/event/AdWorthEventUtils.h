#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/base/Ref.h"
#include "sdk/ads/event/AdWorthEvent.h"
#include "sdk/ads/event/FacebookQueue.h"

namespace ad::event {

// Reads the worth events, checks at certain moments which of them are due, and sends those. Without an
// internet connection no event is checked or sent, and missed checks are not made up for. Main thread only.
class AdWorthEventUtils {
public:
    // Returns the only object. The first call reads the events and starts the checks.
    static AdWorthEventUtils* getInstance();
    AdWorthEventUtils(const AdWorthEventUtils&) = delete;

    // Sends the events that are due when the game starts. At the first start of a day, also sends those for a
    // new day. Called when the SDK has started.
    void sendTotalWorthForEventByGame();
    void sendWithInterAdShouldShow() { sendEventsInTimePoint(AWESendingTime::interShouldShow); }
    void sendWithInterAdShow() { sendEventsInTimePoint(AWESendingTime::interShow); }
    void sendEventsInTimePoint(AWESendingTime time);

    // Returns whether the event's condition holds, even if the event was sent a moment ago. False if there is
    // no such event.
    bool getEventResult(int eventNumber) const;
    // Returns whether the event was ever sent. False if there is no such event.
    bool getEventHasBeSent(int eventNumber) const;

    // Adds an event to the queue for Facebook, from which one event is sent every three seconds.
    void setFacebookEventIdxAndValue(int index, float value) { facebookQueue.add({index, value}); }
    // Like `setFacebookEventIdxAndValue`, for an event with a name instead of an index.
    void setFacebookCustomEventIdxAndValue(const std::string& name, float value) {
        facebookQueue.add({FacebookQueue::customEvent, value, name});
    }
    // Returns the token that the tracker Adjust has for the event, or an empty text for an unknown name.
    std::string getAdjustEventTokenWithName(const std::string& name) const;
    void sendAdJustEvent(const std::string& token, float value) const;
    void sendTiktokEvent(const std::string& name, float value) const;

    // Loads the counters that conditions and platforms have named since the last call.
    static void initNamedKeys();

private:
    AdWorthEventUtils() = default;

    void _init();
    void _scheduler();
    void _addConfigUpdateListener();
    void onTick();

    void _reinitializeEvent();
    void _releaseAll();
    void _read();
    void _checkVersion(const Members& file) const;
    void _initExtras(const Members& file) const;
    void _initConditionConfig(const Members& config) const;
    void _initEvents(const Members& file);
    void _initAdJust();
    void _readAdJustConfigFromFile();

    void _sendEvent(AWESendingTime time);

    bool isStarted = false;
    std::map<int, engine::RefPtr<AdWorthEvent>> events;  // the events by their numbers
    FacebookQueue facebookQueue;
    std::map<std::string, std::string> adjustTokens;  // the tokens of Adjust, by the names of events
    std::optional<int> today;                         // the day of the last check
};

}  // namespace ad::event
