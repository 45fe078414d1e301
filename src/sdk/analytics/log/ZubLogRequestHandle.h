#pragma once
// Uploads events of the remote log, a batch in one request.

#include "sdk/analytics/log/ZubLogEvent.h"

namespace zublog {

// On the main thread. The logger sees to it that one upload at a time is under way.
class ZubLogRequestHandle {
public:
    static void initInSingleThread();
    static void sendEvent(const Events& events);
};

}  // namespace zublog
