/*
 * Reports a number to tracking and builds a text that identifies the app.
 */
#include "sdk/GameEvents.h"

#include "sdk/ActivityBridge.h"
#include "sdk/tracking/GTUser.h"
#include "ui/core/QjLog.h"

void onEvent_customInt3(const std::string& note, int value) {
    // Without a tracker the value is still logged.
    if (g_gt2) g_gt2->setCustomInt3(value);
    g_log.visualLog("GT", "CustomInt3", QjLog::Fields{{"3", std::to_string(value)}, {"备注", note}});
}

std::string getAppInfo(bool withPackage) {
    // Leaving out the package keeps both underscores, as in "Blocks__1.0".
    return getAppName() + "_" + (withPackage ? getAppIdOrPackageName() : "") + "_" + getCurVersion();
}
