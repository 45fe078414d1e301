#pragma once
// Keeps two senders from uploading too often, the more the longer the game has been installed.

#include <map>

// On the main thread.
class ServerSendController {
public:
    enum SERVER_TYPE { Retained = 0, Tracking = 1 };

    static ServerSendController* getInstance();

    bool isSendCheckOk(SERVER_TYPE type) const;
    bool isSendCheckOk(int lastSend, int firstLaunchSec, int firstLaunchDay, int now) const;
    void onSendSuccess(SERVER_TYPE type);

    // The next uploads are free, unless an ad alone has sent the game to the background.
    void resetAllOnPause();

private:
    ServerSendController();

    std::map<SERVER_TYPE, int> lastSends = {{Retained, 0}, {Tracking, 0}};  // seconds since 1970; 0: none
    const int firstLaunchSec;
    const int firstLaunchDay;
};
