/*
 * Holds one place for the single icon and one for the row of icons, and picks which ad the single
 * icon shows. init makes the place, and firstRequestAd stores a device id and requests ads with
 * it. getNextIconPath moves curShowAdIndex, which getAdResData, showAd and clickAd then use, so
 * these refer to the ad where the last search stopped.
 */
#include "KestroAd/KestroIconAdController.h"

#include "sdk/core/Parts.h"

namespace {

KestroAd* makePlace(const std::string& placementId) {
    auto* const ad = new KestroAd(placementId);
    const std::string deviceId = kept().getDeviceId();
    // Without a stored id, no request goes out until firstRequestAd brings one.
    if (!deviceId.empty()) ad->requestAdArray(deviceId);
    return ad;
}

void requestFirst(KestroAd* ad, const std::string& deviceId) {
    if (!ad || deviceId.empty()) return;
    kept().setDeviceId(deviceId);
    ad->requestAdArray(deviceId);
}

}  // namespace

KestroIconAdController* KestroIconAdController::getInstance() {
    static auto* const only = new KestroIconAdController;
    return only;
}

void KestroIconAdController::init(const std::string& placementId) {
    curShowAdIndex = -1;
    kestroAd = makePlace(placementId);
}

void KestroIconAdController::firstRequestAd(const std::string& deviceId) {
    requestFirst(kestroAd, deviceId);
}

IconCcbiPathData KestroIconAdController::getNextIconPath() {
    if (!kestroAd) return {};
    // The count of tries limits the search to one round. With 3 ads and the index at 1, it looks
    // at 2, 0 and 1, then gives up with the index back at 1.
    for (int tries = 1;; ++tries) {
        curShowAdIndex = curShowAdIndex + 1 < kestroAd->getAdMaxNum() ? curShowAdIndex + 1 : 0;
        const bool isInstalled = kestroAd->isInstalled(curShowAdIndex);
        const IconCcbiPathData icon =
            isInstalled ? IconCcbiPathData() : kestroAd->getIconCcbiPath(curShowAdIndex);
        if (icon.adIndex != -1 || tries >= kestroAd->getAdMaxNum()) return icon;
    }
}

json11::Json KestroIconAdController::getAdResData() const {
    return kestroAd ? kestroAd->getAdResData(curShowAdIndex) : json11::Json();
}

void KestroIconAdController::showAd() const {
    if (kestroAd) kestroAd->showAd(curShowAdIndex);
}

void KestroIconAdController::clickAd() const {
    if (kestroAd) kestroAd->clickAd(curShowAdIndex);
}

KestroTableViewAdController* KestroTableViewAdController::getInstance() {
    static auto* const only = new KestroTableViewAdController;
    return only;
}

void KestroTableViewAdController::init(const std::string& placementId) {
    kestroAd = makePlace(placementId);
}

void KestroTableViewAdController::firstRequestAd(const std::string& deviceId) {
    requestFirst(kestroAd, deviceId);
}
