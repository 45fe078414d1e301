#pragma once

#include <cstdint>
#include <set>

#include "sdk/analytics/log/ZubEventQueue.h"

namespace zublog {

// Collects the events of the remote log and decides when they are uploaded: when 20 events wait, once a
// minute, when the app pauses or comes back, and at once for the most important ones. Without a network or a
// token, the events are stored for later. Main thread only.
class ZubEventLogger {
public:
    static ZubEventLogger* getInstance();
    static void DestoryInstance();  // destroys the logger and the events that still wait in it

    void trackEvent(const std::string& name, const ZubLogEvent::Texts& properties = {});
    void trackFirebaseEvent(const std::string& name, const json11::Json::object& properties);

    void forcedFlush() { _prepareToFlush(); }
    void onPause();
    void onResume();

    // Forgets events that were uploaded, or that the service has refused for good.
    void deleteEvents(const std::set<uint32_t>& ids);
    // Moves all waiting events to the storage, to be sent later.
    void saveEventsToFile();

    // True from the decision to send events until the server's answer has been handled. No other upload
    // starts in that time.
    static bool isFlushing;

private:
    ZubEventLogger();
    ~ZubEventLogger();

    void track(ZubLogEvent::Pointer event);
    bool _checkIsCanSend() const;
    void _prepareToFlush();
    void _flush();

    ZubEventQueue queue;
};

}  // namespace zublog
