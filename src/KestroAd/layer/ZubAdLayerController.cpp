#include "KestroAd/layer/ZubAdLayerController.h"

#include <utility>

#include "KestroAd/KestroAdController.h"
#include "KestroAd/KestroIconAdController.h"
#include "KestroAd/layer/ZubInterstitialAdLayer.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/scheduler.h"
#include "engine/sound/AudioEngine.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/ads/units/AdAdapter.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/bridge/AdConditionGameResume.h"
#include "sdk/core/KestroGame.h"

using namespace engine;
using json11::Json;

namespace {

// The positions in the list that `KestroAd::getAdResData` returns.
enum Part : size_t { Folder, Sheets, Jpgs, Sounds, Pngs };

template <class Use>
void forEach(const Json& resources, Part part, Use use) {
    for (const Json& name : resources[part].array_items()) use(name.string_value());
}

// Returns the file's whole path, which also works while the folder is not among the search paths.
std::string pathOf(const Json& resources, const std::string& name) {
    return resources[Folder].string_value() + "/" + name;
}

constexpr char openKey[] = "openInterstitialAdLayer";
constexpr char endKey[] = "endInterstitialAdLayer";

void tellGame(void (KestroDelegate::*event)()) {
    if (KestroDelegate* const game = KestroGame::getInstance()->getKestroDelegate()) (game->*event)();
}

}  // namespace

ZubAdLayerController* ZubAdLayerController::getInstance() {
    static auto* const only = new ZubAdLayerController;
    return only;
}

// ---- Requests to open an ad.

void ZubAdLayerController::openCallbackAdLayer(const std::string& position) {
    positionKey = position;
    KestroInterstitialAd* const place = KestroAdController::getInstance()->getKestroInterstitialAd(position);
    if (!place || place->getValidAdResData().is_null()) return;
    openInterstitialAdLayer(KestroAdType::Interstitial, place, place->getCurShowAdIndex(), nullptr);
}

void ZubAdLayerController::openIconAdLayer() {
    positionKey = "mapIcon";
    const KestroIconAdController& icons = *KestroIconAdController::getInstance();
    openInterstitialAdLayer(KestroAdType::MapIcon, icons.getKestroAd(), icons.getCurShowAdIndex(), nullptr);
}

void ZubAdLayerController::openTableViewAdLayer(int cell) {
    positionKey = "gameOverTableView";
    KestroAd* const place = KestroTableViewAdController::getInstance()->getKestro();
    if (!place) return;
    const std::vector<IconCcbiPathData> icons = place->getIconCcbiPathArray();
    if (cell < 0 || cell >= static_cast<int>(icons.size())) return;
    openInterstitialAdLayer(KestroAdType::GameOverTableView, place,
                            place->findAd(icons[static_cast<size_t>(cell)]), nullptr);
}

void ZubAdLayerController::openInterstitialAdLayer(KestroAdType type, KestroAd* place, int index,
                                                   ad::AdAdapter* unit) {
    if (!place) return;
    while (isShown || adapter) end();  // a loop, because the game may open another ad when an ad ends
    adType = type;
    kestroAd = place;
    adapter = unit;
    changeInterstitialAdIndexLayer(index);
}

void ZubAdLayerController::changeInterstitialAdIndexLayer(int index) {
    constexpr float delay = 0.1f;
    if (!kestroAd) return;
    curAdIndex = index;
    if (!adResData.is_null()) removeAdRes();
    adResData = kestroAd->getAdResData(index);
    if (adResData.is_null()) return;
    shownAd = kestroAd->getAd(index);
    decodePictures();
    scheduler().scheduleOnce([this](float) { open(); }, this, delay, openKey);
}

// ---- Steps of showing an ad.

void ZubAdLayerController::open() {
    cacheAdRes();
    if (ZubInterstitialAdLayer::Show()) {
        zubAnalytics::ZubGoogleAnalytics::getInstance()->onInternalAdInterstitialShow(
            kestroAd->getAdPlacementId(), shownAd[1].string_value(), curAdIndex);
    } else {
        end();
    }
}

// Loads the ad's pictures in the background before it opens, so that no frame waits for them. Also loads the
// icons of all ads of the same place, because the ad shows a row of them.
void ZubAdLayerController::decodePictures() const {
    TextureCache& textures = *TextureCache::getInstance();
    forEach(adResData, Pngs, [&](auto& name) { textures.reload(pathOf(adResData, name)); });
    for (const Part part : {Jpgs, Pngs}) {
        forEach(adResData, part, [&](auto& name) { textures.loadAsync(pathOf(adResData, name), nullptr); });
    }
    kestroAd->decodeIcons();
}

void ZubAdLayerController::cacheAdRes() {
    const Json resources = adResData;
    if (resources[Folder].is_string())
        FileUtils::getInstance()->addSearchPath(resources[Folder].string_value(), true);
    forEach(resources, Sheets, [](auto& name) { SpriteFrameCache::getInstance()->addSheet(name); });
    forEach(resources, Jpgs, [](auto& name) { TextureCache::getInstance()->load(name); });
    forEach(resources, Sounds, [](auto& name) { AudioEngine::preload(name); });
    forEach(resources, Pngs, [](auto& name) { TextureCache::getInstance()->load(name); });
}

// Releases the ad's files. An ad that was about to open does not open any more. The ad's folder leaves the
// search paths last, because the files are found through them.
void ZubAdLayerController::removeAdRes() {
    scheduler().unschedule(openKey, this);
    const Json resources = std::exchange(adResData, Json());
    forEach(resources, Sheets, [](auto& name) { SpriteFrameCache::getInstance()->removeSheet(name); });
    forEach(resources, Sounds, [](auto& name) { AudioEngine::uncache(name); });
    for (const Part part : {Jpgs, Pngs}) {
        forEach(resources, part,
                [&](auto& name) { TextureCache::getInstance()->remove(pathOf(resources, name)); });
    }
    if (resources[Folder].is_string())
        FileUtils::getInstance()->removeSearchPath(resources[Folder].string_value());
}

// ---- Reports from the layer that shows the ad.

void ZubAdLayerController::showInterstitial() {
    if (!kestroAd) return;
    isShown = true;
    kestroAd->showAd(shownAd);
    if (adapter) {
        adapter->sdkCallbackOnAdShow();
    } else {
        ad::AdConditionGameResume::shared()->_adOnScreen = true;
        tellGame(&KestroDelegate::kestroInterstitialAdOpen);
    }
    ad::AdUtils::shared()->getBannerAdUtils()->_setHide();
}

void ZubAdLayerController::clickInterstitial() {
    if (!kestroAd) return;
    kestroAd->clickAd(shownAd);
    if (adapter) adapter->sdkCallbackOnAdClicked();
}

// First releases the ad's pictures, then reports the ad's end, because the next ad may open at once.
void ZubAdLayerController::closeInterstitial() {
    if (!kestroAd) return;
    scheduler().unschedule(endKey, this);
    isShown = false;
    kestroAd->closeAd();
    removeAdRes();
    if (adapter) {
        tellUnitClosed();
    } else {
        ad::AdConditionGameResume::shared()->_adOnScreen = false;
        tellGame(&KestroDelegate::kestroInterstitialAdClose);
    }
    ad::AdUtils::shared()->getBannerAdUtils()->_setShow();
}

void ZubAdLayerController::tellUnitClosed() {
    if (ad::AdAdapter* const unit = std::exchange(adapter, nullptr)) unit->sdkCallbackOnAdClosed();
}

// Ends the present ad. If the ad was never shown, only tells the ad unit that asked for it. Otherwise the
// unit would wait for ever, and no other ad could follow.
void ZubAdLayerController::end() {
    if (ZubInterstitialAdLayer* const layer = ZubInterstitialAdLayer::getInstance()) {
        layer->removeSelf();
    } else if (isShown) {
        closeInterstitial();
    } else {
        tellUnitClosed();
    }
}

// Ends the ad in the next frame, not at once: whoever is told of the end lets the game go on, which must not
// happen while scenes change.
void ZubAdLayerController::endSoon() {
    scheduler().scheduleOnce([this](float) { end(); }, this, 0, endKey);
}
