#pragma once

#include <map>
#include <string>

#include "engine/base/Handler.h"
#include "sdk/analytics/log/ZubLogEvent.h"

namespace zublog {

// Uploads events of the remote log, many in one request. `ZubEventLogger` makes sure that only one upload
// runs at a time. Main thread only.
class ZubLogRequestHandle {
public:
    static void initInSingleThread();
    static void sendEvent(const Events& events);

    using Figures = std::map<std::string, std::string>;
    // Called when an upload starts and when it has ended. Analytics sets this function and reports the upload
    // as an event.
    static inline engine::Handler<void(const std::string& event, const Figures& figures)> onUpload;
};

}  // namespace zublog
