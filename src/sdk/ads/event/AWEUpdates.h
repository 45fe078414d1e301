#pragma once
// How an event's counters change when the event has been sent.

#include <cstdint>

#include "sdk/ads/event/ConfigReaders.h"

namespace ad::event {

// Which value is sent with an event. Values are in dollars, unless a comment says otherwise.
enum class AWEWorthSendType : int32_t {
    noSend = 0,
    interval = 1,    // the amount that is subtracted from the event's counter after each send
    normal = 2,      // all worth in the counter that was not sent yet
    x100 = 3,        // all worth in the counter that was not sent yet, in cents
    sumPortion = 4,  // worth of the player's first week so far, divided by the days that this week still has
    multiple = 5,    // the same amount as `normal`, multiplied by `SentValue::number`
    fixed = 6,       // `SentValue::number` itself
};

enum class AWEWorthUpdateType : int32_t { minusInterval = 0, zero = 1, none = 2, unset = 3 };
enum class AWETimeUpdateType : int32_t { addInterval = 0, totalPlayTime = 1, none = 2 };

class AWEWorthUpdate {
public:
    explicit AWEWorthUpdate(const Members& members);

    float getBeSentWorth(AWEWorthSendType type, float platformValue) const;
    void updateData() const;
    int getKey() const { return key; }

private:
    int key;
    AWEWorthUpdateType type = AWEWorthUpdateType::unset;
    float value = 0;
};

class AWETimeUpdate {
public:
    explicit AWETimeUpdate(const Members& members);

    void updateData() const;

private:
    int key;
    AWETimeUpdateType type = AWETimeUpdateType::none;
    int interval = 0;  // seconds that `addInterval` adds to the moment stored under `key`
};

}  // namespace ad::event
