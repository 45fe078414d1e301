#pragma once
// Keeps two kinds of reports from being uploaded too often. The pause grows with the days since the first
// launch.

#include <map>

// Tells whether a report may be uploaded again already. Main thread only.
class ServerSendController {
public:
    enum SERVER_TYPE { Retained = 0, Tracking = 1 };

    static ServerSendController* getInstance();

    bool isSendCheckOk(SERVER_TYPE type) const;
    bool isSendCheckOk(int lastSend, int firstLaunchSec, int firstLaunchDay, int now) const;
    void onSendSuccess(SERVER_TYPE type);

    // Allows the next uploads at once, unless the game is in the background because of an ad.
    void resetAllOnPause();

private:
    ServerSendController();

    // When the reports were last uploaded, in seconds since 1970; 0: not yet.
    std::map<SERVER_TYPE, int> lastSends = {{Retained, 0}, {Tracking, 0}};
    const int firstLaunchSec;
    const int firstLaunchDay;
};
