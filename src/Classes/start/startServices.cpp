#include "Classes/start/startServices.h"

#include "Classes/classic/settings/GameReports.h"
#include "sdk/ActivityBridge.h"

void startServices() {
    g_reports.getOpenUUid = getOpenUUid;
    g_reports.getCurVersion = getCurVersion;
}
