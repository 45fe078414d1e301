#pragma once
// Uploads events of the remote log, a batch in one request.

#include <map>
#include <string>

#include "engine/base/Handler.h"
#include "sdk/analytics/log/ZubLogEvent.h"

namespace zublog {

// On the main thread. The logger sees to it that one upload at a time is under way.
class ZubLogRequestHandle {
public:
    static void initInSingleThread();
    static void sendEvent(const Events& events);

    // How each upload goes. Analytics set it and make an event of it.
    using Figures = std::map<std::string, std::string>;
    static inline engine::Handler<void(const std::string& event, const Figures& figures)> onUpload;
};

}  // namespace zublog
