#include "KestroAd/layer/ZubInterstitialAdLayer.h"

#include <algorithm>
#include <utility>

#include "KestroAd/layer/BoundMember.h"
#include "KestroAd/layer/KestroTableViewLayer.h"
#include "KestroAd/layer/ZubAdLayerController.h"
#include "engine/actions/ActionManager.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/time/Scheduler.h"
#include "sdk/ads/pages/AdUtils.h"
#include "sdk/core/Parts.h"

using namespace engine;

namespace {

constexpr int aboveAll = 999999;

WeakPtr<ZubInterstitialAdLayer> shownLayer;

ZubAdLayerController& controller() {
    return *ZubAdLayerController::getInstance();
}

void takeOff() {
    const RefPtr<ZubInterstitialAdLayer> layer(std::exchange(shownLayer, nullptr));
    if (layer) layer->removeFromParent();
}

}  // namespace

// Shows a new ad. If it replaces another ad, the background of the old ad stays below the new one, so that
// the game does not show through while the new ad fades in.
bool ZubInterstitialAdLayer::Show() {
    const RefPtr<Node> ground(shownLayer ? shownLayer->ndBg : nullptr);
    if (ground) ground->removeFromParent();
    takeOff();
    shownLayer = Layer();
    Scene* const scene = Director::getInstance()->getRunningScene();
    if (!shownLayer || !scene) return false;
    if (ground) shownLayer->addChild(ground, -1);
    shownLayer->earlierGround = ground;
    scene->addChild(shownLayer, aboveAll);
    return true;
}

ZubInterstitialAdLayer* ZubInterstitialAdLayer::Layer() {
    auto* const layer = readHouseAdScene<ZubInterstitialAdLayer, ZubInterstitialAdLayerLoader>(
        "ZubInterstitialAd.ccbi", "ZubInterstitialAd");
    if (layer) controller().showInterstitial();
    return layer;
}

ZubInterstitialAdLayer* ZubInterstitialAdLayer::getInstance() {
    return shownLayer;
}

ZubInterstitialAdLayer::~ZubInterstitialAdLayer() {
    ad::AdUtils::shared()->setAdShowing(false);
}

void ZubInterstitialAdLayer::setAnimationManagers(const AnimationManagers& managers) {
    if (engine::CCBAnimationManager* const own = managers.at(this)) setAnimationManager(own);
}

void ZubInterstitialAdLayer::setContent() {
    controller().showInterstitial();
}

void ZubInterstitialAdLayer::removeSelf() {
    takeOff();
    platform().setCanShowAdXall();
    ad::AdUtils::shared()->getBannerAdUtils()->_setShow();
    controller().closeInterstitial();
}

bool ZubInterstitialAdLayer::takeMember(const std::string& name, Node* node) {
    if (name == "btnClose") {
        bindMember(btnClose, node, name);
    } else if (name == "btnDownload") {
        bindMember(btnDownload, node, name);
    } else if (name == "nodeTableView") {
        bindMember(nodeTableView, node, name);
    } else if (name == "layerWrapper") {
        bindMember(layerWrapper, node, name);
    } else if (name == "ndBg") {
        bindMember(ndBg, node, name);
    } else {
        return false;
    }
    return true;
}

Control::Function ZubInterstitialAdLayer::onResolveControlHandler(Ref* target, const std::string& name) {
    const auto call = [this](auto handler) {
        return [this, handler](Ref* sender, Control::EventType event) { (this->*handler)(sender, event); };
    };
    if (target != this) return {};
    if (name == "onDownloadClick") return call(&ZubInterstitialAdLayer::onDownloadClick);
    if (name == "onCloseClick") return call(&ZubInterstitialAdLayer::onCloseClick);
    if (name == "onUrlClick") return call(&ZubInterstitialAdLayer::onUrlClick);
    return {};
}

void ZubInterstitialAdLayer::onNodeLoaded(Node* /*node*/, OldSceneLoader* /*loader*/) {
    tool().swallowTouches(this);
    KestroTableViewLayer* const others = nodeTableView ? KestroTableViewLayer::Layer() : nullptr;
    if (others) nodeTableView->addChild(others);
}

void ZubInterstitialAdLayer::onEnter() {
    HouseAdScene::onEnter();
    playFirstTimeline();
    const Size window = Director::getInstance()->getWindowSize();
    const auto ratios = [window](const Node* node) {
        const Size size = node->getContentSize();
        return std::minmax({window.width / size.width, window.height / size.height});
    };
    if (ndBg) ndBg->setScale(ratios(ndBg).second);
    if (layerWrapper) layerWrapper->setScale(ratios(layerWrapper).first);
    setKeyboardEnabled(true);
    stopGame();

    // A second tap on the button that brought the ad must not open the store.
    constexpr float secondTap = 0.5f;
    const RefPtr<Node> cover(ignoreTouches());
    scheduleOnce([cover](float) { cover->removeFromParent(); }, secondTap, "secondTap");
}

// Pauses the game: unlike the ads of networks, a house ad does not send the game to the background. Event
// listeners stay active, because the game may need keys.
void ZubInterstitialAdLayer::stopGame() {
    Director* const director = Director::getInstance();
    director->getEventDispatcher()->cancelTouches();
    for (Node* const page : getParent()->getChildren()) {
        if (page == this) continue;
        stopped.pushBack(page);
        page->forEachDescendant([this](Node* node) {
            stopped.pushBack(node);
            return false;
        });
    }
    for (Node* const node : stopped) {
        director->getScheduler()->pauseTarget(node);
        director->getActionManager()->pauseTarget(node);
    }
}

// Lets the game go on, except for nodes that the game has paused itself.
void ZubInterstitialAdLayer::goOnWithGame() {
    const auto nodes = std::exchange(stopped, {});
    for (Node* const node : nodes) {
        if (!node->isPaused()) node->resume();
    }
}

// Lets the game go on. Also ends an ad that nobody has closed, which happens when its scene is replaced.
void ZubInterstitialAdLayer::onExit() {
    HouseAdScene::onExit();
    goOnWithGame();
    ad::AdUtils::shared()->setAdShowing(false);
    if (shownLayer == this) controller().endSoon();
}

// Keeps the back and menu keys from the game. They do not close the ad either.
void ZubInterstitialAdLayer::onKeyReleased(KeyCode code, Event* event) {
    if (event && (code == KeyCode::Back || code == KeyCode::Menu)) event->stopPropagation();
}

void ZubInterstitialAdLayer::onDownloadClick(Ref* /*sender*/, Control::EventType /*event*/) {
    controller().clickInterstitial();
}

// Plays the closing timeline and then closes the ad. An ad from a server may lack this timeline; such an ad
// closes at once.
void ZubInterstitialAdLayer::onCloseClick(Ref* /*sender*/, Control::EventType /*event*/) {
    const std::string timeline = "close";
    if (btnClose) btnClose->setEnabled(false);
    if (earlierGround) earlierGround->removeFromParent();
    // The player already reaches for the game, and would hit the ad's buttons while it fades out.
    ignoreTouches();
    if (animationManager && animationManager->getSequenceId(timeline) != -1) {
        animationManager->runAnimations(timeline);
    } else {
        completedAnimationSequenceNamed(timeline);
    }
}

Node* ZubInterstitialAdLayer::ignoreTouches() {
    Node* const cover = Node::create();
    addChild(cover, aboveAll);
    tool().swallowTouches(cover);
    return cover;
}

void ZubInterstitialAdLayer::onUrlClick(Ref* /*sender*/, Control::EventType /*event*/) {
    tool().openKestroCpiUrl();
}

void ZubInterstitialAdLayer::completedAnimationSequenceNamed(const std::string& name) {
    if (name != "close") return;
    takeOff();
    controller().closeInterstitial();
}
