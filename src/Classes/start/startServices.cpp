#include "Classes/start/startServices.h"

#include "Classes/classic/settings/GameReports.h"
#include "Classes/classic/settings/GameServices.h"
#include "sdk/ActivityBridge.h"
#include "sdk/core/KestroFile.h"

void startServices() {
    g_reports.getOpenUUid = getOpenUUid;
    g_reports.getCurVersion = getCurVersion;
    g_services.getFirstLaunchSec = [] { return KestroFile::getInstance()->getFirstLaunchSec(); };
    g_services.getMaxLevel = [] { return KestroFile::getInstance()->getMaxLevel(); };
}
