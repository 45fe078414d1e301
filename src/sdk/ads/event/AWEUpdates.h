#pragma once
// What happens to an event's counters when it has been sent.

#include <cstdint>

#include "sdk/ads/event/ConfigReaders.h"

namespace ad::event {

// The value that goes with an event, in dollars.
enum class AWEWorthSendType : int32_t {
    noSend = 0,
    interval = 1,    // what is taken from the counter
    normal = 2,      // what waits there
    x100 = 3,        // the same in cents
    sumPortion = 4,  // the player's first days, spread over a week
    multiple = 5,    // a multiple of what waits
    fixed = 6,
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
    int interval = 0;  // seconds
};

}  // namespace ad::event
