#pragma once

#include <map>

// Keeps two kinds of reports from being uploaded too often: tells whether enough time has passed since the
// last upload. The pause grows with the days since the first launch. Main thread only.
class ServerSendController {
public:
    enum SERVER_TYPE { Retained = 0, Tracking = 1 };

    static ServerSendController* getInstance();

    bool isSendCheckOk(SERVER_TYPE type) const;
    bool isSendCheckOk(int lastSend, int firstLaunchSec, int firstLaunchDay, int now) const;
    void onSendSuccess(SERVER_TYPE type);

    // Lets the next report of each kind be uploaded at once. Does nothing while an ad is showing.
    void resetAllOnPause();

private:
    ServerSendController();

    // When each kind of report was last uploaded, in seconds since 1970; 0: the next upload needs no pause.
    std::map<SERVER_TYPE, int> lastSends = {{Retained, 0}, {Tracking, 0}};
    const int firstLaunchSec;
    const int firstLaunchDay;
};
