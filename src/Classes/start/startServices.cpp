#include "Classes/start/startServices.h"

#include "Classes/classic/settings/GameServices.h"
#include "sdk/ActivityBridge.h"

void startServices() {
    g_services.getAppName = getAppName;
}
