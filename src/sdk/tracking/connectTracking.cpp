#include "sdk/tracking/connectTracking.h"

#include "sdk/bridge/ServicesAbove.h"
#include "sdk/tracking/GTUser.h"
#include "sdk/tracking/KestroAdStatistics.h"
#include "sdk/tracking/KestroLevelStatistics.h"
#include "sdk/tracking/KestroRetained.h"

void connectTracking() {
    ServicesAbove& services = ServicesAbove::connected();
    services.setIntSpare = [](int index, int value) {
        KestroRetained::getInstance()->setIntSpare(index, value);
    };
    services.setLevelType = [](int type) { KestroRetained::getInstance()->setLevelType(type); };
    services.resetSendDay = [] { KestroRetained::getInstance()->resetSendDay(); };
    services.handSendRequest = [] { KestroRetained::getInstance()->handSendRequest(); };
    services.getAdShowDays = [] { return KestroAdStatistics::getInstance()->queryAdShowDays(); };
    services.getCurEnterLevelTimeSec = [] {
        return KestroLevelStatistics::getInstance()->getCurEnterLevelTimeSec();
    };
}
