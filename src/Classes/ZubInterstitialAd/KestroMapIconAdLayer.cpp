/*
 * Shows the icon of one house ad and opens the icon ad layer when it is touched. Each `onEnter`
 * asks the controller for the next icon and hides the layer if none can be shown. Touches don't
 * come through the button but through a listener that is registered once the scene file's node is
 * loaded and removed on exit or destruction.
 */
#include "Classes/ZubInterstitialAd/KestroMapIconAdLayer.h"

#include "KestroAd/KestroIconAdController.h"
#include "KestroAd/layer/BoundMember.h"
#include "KestroAd/layer/KestroIconLayer.h"
#include "KestroAd/layer/ZubAdLayerController.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/widgets/TouchArea.h"

using namespace engine;

KestroMapIconAdLayer* KestroMapIconAdLayer::Layer() {
    return readIconAdScene<KestroMapIconAdLayer, KestroMapIconAdLayerLoader>("KestroMapIconAdLayer");
}

// Stops listening to touches. `onExit` does the same, but is not called for a layer that was never on a
// screen.
KestroMapIconAdLayer::~KestroMapIconAdLayer() {
    stopListening();
}

bool KestroMapIconAdLayer::takeMember(const std::string& name, Node* node) {
    if (name == "btnOpen") {
        bindMember(btnOpen, node, name);
    } else if (name == "nodeIconAd") {
        bindMember(nodeIconAd, node, name);
    } else {
        return false;
    }
    return true;
}

// The listener's function captures `this`, so the listener must not stay registered longer than
// the layer lives.
void KestroMapIconAdLayer::onNodeLoaded(Node* /*node*/, lumora::NodeLoader* /*loader*/) {
    constexpr int beforeAll = -999999;
    touchListener = TouchListener::create();
    touchListener->setSwallowTouches(true);
    touchListener->onTouchBegan = [this](Touch* touch, Event*) {
        // `onEnter` hides the layer when it has no icon; the touch is then declined, so that an
        // invisible icon doesn't take it.
        if (!isShown(this)) return false;
        // In the layer's own space its box starts at (0, 0). The edges count as inside: with a
        // size of 100 x 80, a touch at (100, 80) opens the ad and one at (101, 80) is declined.
        const Vec2 place = convertToNodeSpace(touch->getLocation());
        const Size size = getContentSize();
        if (place.x < 0 || place.y < 0 || place.x > size.width || place.y > size.height) return false;
        ZubAdLayerController::getInstance()->openIconAdLayer();
        return true;
    };
    Director::getInstance()->getEventDispatcher()->addListener(touchListener, beforeAll);
}

void KestroMapIconAdLayer::onEnter() {
    IconAdScene::onEnter();
    setVisible(showNextIcon());
}

// Returns true only when a new icon is in place.
bool KestroMapIconAdLayer::showNextIcon() {
    const IconCcbiPathData next = KestroIconAdController::getInstance()->getNextIconPath();
    if (next.plistPath.empty() || !nodeIconAd) return false;
    // The sheet is added before the icon's scene file is read, so that the pictures are in the
    // cache when the file asks for them.
    SpriteFrameCache::getInstance()->addSheet(next.plistPath);
    KestroIconLayer* const icon = KestroIconLayer::Layer(next.ccbiPath);
    if (!icon) return false;
    // The old icon goes only after the new one was read; a failure above leaves the node's
    // children as they were.
    nodeIconAd->removeAllChildren();
    icon->toParentLayer(nodeIconAd);
    return true;
}

void KestroMapIconAdLayer::onExit() {
    IconAdScene::onExit();
    stopListening();
}

// Can be called repeatedly, as by `onExit` and then the destructor: after the reset, the next call
// finds no listener to remove.
void KestroMapIconAdLayer::stopListening() {
    if (touchListener) Director::getInstance()->getEventDispatcher()->removeListener(touchListener);
    touchListener.reset();
}

void KestroMapIconAdLayer::onOpenClick(Ref* /*sender*/, Control::EventType /*event*/) {
    ZubAdLayerController::getInstance()->openIconAdLayer();
}
