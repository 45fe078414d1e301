#include "KestroAd/layer/ZubAdLayerController.h"

#include <algorithm>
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

// The parts of an ad's resources.
enum Part : size_t { Folder, Sheets, Jpgs, Sounds, Pngs };

template <class Use>
void forEach(const Json& resources, Part part, Use use) {
    for (const Json& name : resources[part].array_items()) use(name.string_value());
}

// Leads to the file also before the folder is among the search paths.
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

// ---- Requests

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
    while (isShown || adapter) end();  // whoever hears of it may ask for the next one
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

// ---- Steps of a show

void ZubAdLayerController::open() {
    cacheAdRes();
    if (ZubInterstitialAdLayer::Show()) {
        zubAnalytics::ZubGoogleAnalytics::getInstance()->onInternalAdInterstitialShow(
            kestroAd->getAdPlacementId(), shownAd[1].string_value(), curAdIndex);
    } else {
        end();
    }
}

// In the moment before the ad opens, so that no frame waits for them. The place's icons are offered below it.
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

// An ad that still waits to open is forgotten. The names lead to the files only as long as the folder is
// among the search paths.
void ZubAdLayerController::removeAdRes() {
    scheduler().unschedule(openKey, this);
    const Json resources = std::exchange(adResData, Json());
    forEach(resources, Sheets, [](auto& name) { SpriteFrameCache::getInstance()->removeSheet(name); });
    forEach(resources, Sounds, [](auto& name) { AudioEngine::uncache(name); });
    for (const Part part : {Jpgs, Pngs}) {
        forEach(resources, part,
                [&](auto& name) { TextureCache::getInstance()->remove(pathOf(resources, name)); });
    }
    if (!resources[Folder].is_string()) return;
    const std::string& folder = resources[Folder].string_value();
    std::vector<std::string> paths = FileUtils::getInstance()->searchPaths();
    std::erase_if(paths, [&folder](const std::string& path) { return path.starts_with(folder + "/"); });
    FileUtils::getInstance()->setSearchPaths(paths);
}

// ---- Reports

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

// Whoever hears of the end may ask for the next ad at once, so this one's pictures go first.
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

// Of an ad that was never shown, the unit only hears that it is closed. Else it would wait for ever, and no
// other ad could follow.
void ZubAdLayerController::end() {
    if (ZubInterstitialAdLayer* const layer = ZubInterstitialAdLayer::getInstance()) {
        layer->removeSelf();
    } else if (isShown) {
        closeInterstitial();
    } else {
        tellUnitClosed();
    }
}

// Not in the middle of a change of scenes: others go on with the game when they hear of it.
void ZubAdLayerController::endSoon() {
    scheduler().scheduleOnce([this](float) { end(); }, this, 0, endKey);
}
