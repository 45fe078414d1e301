/*
 * Keeps one place for each position and passes requests, views, clicks and closings on to it.
 * Calls for a position go through getKestroInterstitialAd, which falls back to position "0". A
 * place remembers its present ad, so getValidAdResData has to run before the view or click is
 * reported: it may move on to another ad.
 */
#include "KestroAd/KestroAdController.h"

#include "json11/parseOrNull.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/Parts.h"

using json11::Json;

Json KestroInterstitialAd::getValidAdResData() {
    for (int tries = 1;; ++tries) {
        const Json data = isInstalled(curShowAdIndex) ? Json() : getAdResData(curShowAdIndex);
        // Tries at most as many positions as the list has: with 4 entries, goOn runs up to three
        // times. An empty list ends the loop at the first try, with null.
        if (!data.is_null() || tries >= getAdMaxNum()) return data;
        goOn();
    }
}

KestroAdController* KestroAdController::getInstance() {
    static auto* const only = new KestroAdController;
    return only;
}

void KestroAdController::init(const std::map<std::string, std::string>& placementIds) {
    QXASSERT(placementIds.contains("0"), "缺少0位置默认字段", AssertLevel::Stop);
    for (const auto& [position, placementId] : placementIds) addAdInit(position, placementId);
}

void KestroAdController::addAdInit(const std::string& position, const std::string& placementId) {
    // The first id for a position stays; a later call with another id changes nothing.
    if (positions.contains(position)) return;
    auto* const ad = new KestroInterstitialAd(placementId);
    positions[position] = ad;
    const std::string deviceId = kept().getDeviceId();
    // On a first run the id is still unknown, and firstRequestAdMap sends the request later.
    if (!deviceId.empty()) ad->requestAdArray(deviceId);
}

void KestroAdController::firstRequestAdMap(const std::string& deviceId) {
    if (deviceId.empty()) return;
    // Must come first, because requestAdMap reads the id from there.
    kept().setDeviceId(deviceId);
    requestAdMap();
}

void KestroAdController::requestAdMap() {
    const std::string deviceId = kept().getDeviceId();
    if (deviceId.empty()) return;
    for (const auto& [position, ad] : positions) ad->requestAdArray(deviceId);
}

KestroInterstitialAd* KestroAdController::getKestroInterstitialAd(const std::string& position) const {
    auto found = positions.find(position);
    if (found == positions.end()) found = positions.find("0");
    return found == positions.end() ? nullptr : found->second;
}

Json KestroAdController::getValidAdResData(const std::string& position) const {
    KestroInterstitialAd* const ad = getKestroInterstitialAd(position);
    // Even a mere question such as isHasAd comes through here and can change the present ad or
    // remove an incomplete folder.
    return ad ? ad->getValidAdResData() : Json();
}

void KestroAdController::showAdForPosition(const std::string& position) const {
    if (KestroInterstitialAd* const ad = getKestroInterstitialAd(position)) ad->showAd();
}

void KestroAdController::clickAdForPosition(const std::string& position) const {
    if (KestroInterstitialAd* const ad = getKestroInterstitialAd(position)) ad->clickAd();
}

void KestroAdController::closeAdForPosition(const std::string& position) const {
    if (KestroInterstitialAd* const ad = getKestroInterstitialAd(position)) ad->closeAd();
}

std::vector<Json> KestroAdController::getInstalledAdArray() const {
    // The packages that makeEntries has recorded; if the record cannot be read, the result is
    // empty.
    const Json packages = json11::parseOrNull(kept().getAdPackageSet());
    std::vector<Json> installed;
    for (const Json& package : packages.array_items()) {
        if (platform().isInstalledApp(package.string_value())) installed.emplace_back(package.string_value());
    }
    return installed;
}
