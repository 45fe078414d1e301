#pragma once

#include <cstdint>
#include <functional>
#include <set>

#include "sdk/analytics/log/ZubLogEvent.h"

namespace zublog {

// Stores events that could not be uploaded, and returns them later. When there are more than 400, the oldest
// are lost. Call it on the main thread only; the files are read and written in the background, in the order
// of the calls.
class ZubEventStorage {
public:
    static void persist(Events events);

    // Passes all stored events to `callback`, on the main thread. They stay stored until `remove` is called.
    static void readFromFile(std::function<void(Events)> callback);
    static void remove(std::set<uint32_t> ids);

    // Stores `events`, then inserts the events that were stored earlier at the front of `events`. All this is
    // done before the function returns, because the app may be killed at any moment.
    static void onPausePersistAndRead(Events& events);
};

}  // namespace zublog
