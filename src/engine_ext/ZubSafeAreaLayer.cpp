/*
 * Pins a layer to the safe area that init reads from the view: updateSafeArea stores the area and
 * applies it through the base class, and the overridden setters apply the stored values again,
 * whatever the caller passes.
 */
#include "engine_ext/ZubSafeAreaLayer.h"

#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"

using namespace engine;

bool ZubSafeAreaLayer::init() {
    updateSafeArea(Director::getInstance()->getView()->getSafeAreaRect());
    return true;
}

void ZubSafeAreaLayer::updateSafeArea(Rect area) {
    safeArea_ = area;
    Layer::setContentSize(area.size);
    Layer::setPosition(area.origin);
    setIgnoreAnchorPointForPosition(true);
}

void ZubSafeAreaLayer::setContentSize(Size /*size*/) {
    Layer::setContentSize(safeArea_.size);
}

void ZubSafeAreaLayer::setPosition(Vec2 /*position*/) {
    Layer::setPosition(safeArea_.origin);
}

void ZubSafeAreaLayer::setPosition(float /*x*/, float /*y*/) {
    Layer::setPosition(safeArea_.origin);
}
