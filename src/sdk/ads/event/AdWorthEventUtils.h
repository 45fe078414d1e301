#pragma once
// Runs the worth events: reads them, checks at set moments which are due, and sends these.

#include <map>
#include <optional>
#include <string>

#include "engine/base/Ref.h"
#include "sdk/ads/event/AdWorthEvent.h"
#include "sdk/ads/event/FacebookQueue.h"

namespace ad::event {

// On the main thread. Nothing is sent without a network, and what was due then is not made up for.
class AdWorthEventUtils {
public:
    static AdWorthEventUtils* getInstance();  // starts with the first call
    AdWorthEventUtils(const AdWorthEventUtils&) = delete;

    void sendTotalWorthForEventByGame();  // at the end of the SDK's start
    void sendWithInterAdShouldShow() { sendEventsInTimePoint(AWESendingTime::interShouldShow); }
    void sendWithInterAdShow() { sendEventsInTimePoint(AWESendingTime::interShow); }
    void sendEventsInTimePoint(AWESendingTime time);

    // False for a number that no event has.
    bool getEventResult(int eventNumber) const;  // it is due, however recently it was sent
    bool getEventHasBeSent(int eventNumber) const;

    // For the platforms of the events. Those for Facebook go one by one, every three seconds.
    void setFacebookEventIdxAndValue(int index, float value) { facebookQueue.add({index, value}); }
    void setFacebookCustomEventIdxAndValue(const std::string& name, float value) {
        facebookQueue.add({FacebookQueue::customEvent, value, name});
    }
    std::string getAdjustEventTokenWithName(const std::string& name) const;  // empty for an unknown name
    void sendAdJustEvent(const std::string& token, float value) const;
    void sendTiktokEvent(const std::string& name, float value) const;

    // Has the counters load the keys that conditions and platforms have named since the last time.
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
    std::map<int, engine::RefPtr<AdWorthEvent>> events;  // by number
    FacebookQueue facebookQueue;
    std::map<std::string, std::string> adjustTokens;  // by name
    std::optional<int> today;                         // of the last tick
};

}  // namespace ad::event
