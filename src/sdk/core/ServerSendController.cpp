#include "sdk/core/ServerSendController.h"

#include <cstdlib>

#include "_Lib/DayNumbers.h"
#include "sdk/core/AdGlobalData.h"
#include "sdk/core/Parts.h"

ServerSendController* ServerSendController::getInstance() {
    static auto* const only = new ServerSendController;
    return only;
}

ServerSendController::ServerSendController()
    : firstLaunchSec(kept().getFirstLaunchSec()), firstLaunchDay(firstLaunchSec / secondsADay) {}

bool ServerSendController::isSendCheckOk(SERVER_TYPE type) const {
    return isSendCheckOk(lastSends.at(type), firstLaunchSec, firstLaunchDay, tool().getCurTimeSec());
}

bool ServerSendController::isSendCheckOk(int lastSend, int /*firstLaunchSec*/, int firstDay, int now) const {
    if (lastSend == 0) return true;
    const int day = now / secondsADay - firstDay;
    const int passed = std::abs(now - lastSend);
    if (day > 5) return passed >= 600;
    if (day > 2) return passed >= 300;
    // On the first days there is no pause between uploads. `day` is negative if the clock was set back to
    // before the first launch. Then nothing more is uploaded until `resetAllOnPause` is called.
    return day >= 0;
}

void ServerSendController::onSendSuccess(SERVER_TYPE type) {
    lastSends[type] = tool().getCurTimeSec();
}

void ServerSendController::resetAllOnPause() {
    if (ad::AdGlobalData::getInstance()->isAdShowing()) return;
    lastSends = {{Retained, 0}, {Tracking, 0}};
}
