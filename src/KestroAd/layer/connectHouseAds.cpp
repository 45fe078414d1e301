/*
 * Fills two shared tables with functions through which the ad code and the Java side reach the
 * house ads. The functions capture nothing and fetch their controllers at each call, so connecting
 * itself touches no controller. A position text picks the ad to ask about or to open.
 */
#include "KestroAd/layer/connectHouseAds.h"

#include "KestroAd/KestroAdController.h"
#include "KestroAd/KestroIconAdController.h"
#include "KestroAd/layer/ZubAdLayerController.h"
#include "jni/Natives.h"
#include "sdk/ads/units/HouseAds.h"

using Text = const std::string&;

void connectHouseAds() {
    ad::HouseAds& house = ad::HouseAds::current();
    house.addAdInit = [](Text position, Text placementId) {
        KestroAdController::getInstance()->addAdInit(position, placementId);
    };
    house.hasInterstitial = [](Text position) {
        return KestroAdController::getInstance()->isHasAd(position);
    };
    house.openInterstitial = [](Text position, ad::AdAdapter* unit) {
        KestroInterstitialAd* const place =
            KestroAdController::getInstance()->getKestroInterstitialAd(position);
        // The order matters: the data can be read only from a place that was found. If either is
        // lacking, no layer opens and the caller gets false.
        if (!place || place->getValidAdResData().is_null()) return false;
        ZubAdLayerController::getInstance()->openInterstitialAdLayer(KestroAdType::Interstitial, place,
                                                                     place->getCurShowAdIndex(), unit);
        return true;
    };

    engine::CallNativeHandlers& java = engine::CallNativeHandlers::current();
    java.nativeKestroRequestInterstitialAdMapCallback = [](Text deviceId) {
        KestroAdController::getInstance()->firstRequestAdMap(deviceId);
        KestroIconAdController::getInstance()->firstRequestAd(deviceId);
        KestroTableViewAdController::getInstance()->firstRequestAd(deviceId);
    };
    java.nativeIsHasKestroInterstitialAd = [](Text position) {
        return KestroAdController::getInstance()->isHasAd(position);
    };
}
