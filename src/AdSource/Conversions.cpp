/*
 * Reports player events to Google. The four public functions differ only in the
 * `AdMobRequestEvent` they build; `sendEvent` then waits for the advertising id from `IDFATool`
 * and passes everything to `AdMobNetWork`.
 */
#include "AdSource/Conversions.h"

#include "AdSource/AdMobNetWork.h"
#include "AdSource/IDFATool.h"
#include "sdk/core/KestroUserData.h"

namespace {

void sendEvent(const std::string& developerToken, const std::string& linkId, const AdMobRequestEvent& event,
               AdMobResponseCallback callback) {
    const KestroUserData& user = *KestroUserData::getInstance();
    // The id may arrive long after this function has returned, so the lambda holds copies of the
    // event, the token, the link id and both versions instead of references.
    IDFATool::getInstance()->getIdfa(
        [=, appVersion = std::to_string(user.getFirstAppVersion()),
         osVersion = std::to_string(user.getAndroidAPIVersion())](const std::string& advertisingId) {
            AdMobNetWork::getInstance(developerToken, linkId)
                ->SendAdMobEvent(event, appVersion, osVersion, advertisingId, callback);
        });
}

}  // namespace

void SendFirstOpenEvent(std::string developerToken, std::string linkId, AdMobResponseCallback callback) {
    sendEvent(developerToken, linkId, AdMobRequestEvent(FIRST_OPEN_TYPE), callback);
}

void SendGoogleEvent(std::string developerToken, std::string linkId, AdMobResponseCallback callback,
                     S2SEVENT_TYPE type) {
    sendEvent(developerToken, linkId, AdMobRequestEvent(type), callback);
}

void SendGoogleEventInAppPurchase(std::string developerToken, std::string linkId,
                                  AdMobResponseCallback callback, float value) {
    AdMobRequestEvent purchase(IN_APP_PURCHASE);
    // Has to be set before `sendEvent`, which copies the event.
    purchase.eventParam1Float = value;
    sendEvent(developerToken, linkId, purchase, callback);
}

void SendCustomEvent(std::string developerToken, std::string linkId, std::string name,
                     AdMobResponseCallback callback) {
    // This type has no usual name, so an empty `name` would stay empty.
    sendEvent(developerToken, linkId, AdMobRequestEvent(CUSTOME_TYPE, name), callback);
}
