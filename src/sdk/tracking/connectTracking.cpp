#include "sdk/tracking/connectTracking.h"

#include "sdk/ads/AdServices.h"
#include "sdk/bridge/ServicesAbove.h"
#include "sdk/tracking/GTUser.h"
#include "sdk/tracking/KestroAdStatistics.h"
#include "sdk/tracking/KestroLevelStatistics.h"
#include "sdk/tracking/KestroRetained.h"

void connectTracking() {
    using Text = const std::string&;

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

    auto& ads = ad::AdServices::connected().tracking;
    ads.getAvgPriceOfAdShow = [](ad::AdShowType type, int count) {
        return KestroAdStatistics::getInstance()->getAvgPriceOfAdShow(type, count);
    };
    ads.sendAdPositionShow = [](Text page) { KestroAdStatistics::getInstance()->sendAdPositionShow(page); };
    ads.sendAdVipUser = [] { KestroAdStatistics::getInstance()->sendAdVipUser(); };
    ads.shouldDisplayPlacement = [](Text page) {
        gtuser2::GTUser::getInstance()->shouldDisplayPlacement(page);
    };
    ads.hasDisplayPlacement = [](Text page, bool isHouseAd, Text adKey) {
        gtuser2::GTUser::getInstance()->hasDisplayPlacement(page, isHouseAd, adKey);
    };
    ads.clickPlacement = [](Text page) { gtuser2::GTUser::getInstance()->clickPlacement(page); };
}
