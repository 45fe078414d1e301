#pragma once
// Keeps the events that could not be uploaded. Of more than 400 the oldest are lost.

#include <cstdint>
#include <functional>
#include <set>

#include "sdk/analytics/log/ZubLogEvent.h"

namespace zublog {

// Called on the main thread; reads and writes in the background, in the order of the calls.
class ZubEventStorage {
public:
    static void persist(Events events);

    // Hands all stored events out, on the main thread. They stay stored until they are removed.
    static void readFromFile(std::function<void(Events)> callback);
    static void remove(std::set<uint32_t> ids);

    // At once, because the app may not get another chance: stores the events and puts those that were stored
    // earlier in front of them.
    static void onPausePersistAndRead(Events& events);
};

}  // namespace zublog
