/*
 * Connects touch listeners to the owner, tests touches against named children, converts points and
 * finds boxes in the world. Only one listener is remembered. Most functions that add one go
 * through replaceListener, which first takes the remembered one off the dispatcher; addCCTouch
 * skips that step, so the earlier listener goes on working but can't be changed or removed from
 * here any more. The functions for places are static and ask the director for the window and the
 * view at each call, so they follow a change of size.
 */
#include "ui/compo/CompoTouch.h"

#include <cstdlib>
#include <ctime>

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/widgets/TableView.h"
#include "ui/qj/node.h"

using namespace engine;

// ---- Areas

void CompoTouch::addTouchArea(const std::string& name, const std::function<Node*()>& make) {
    if (!getOwner()->getChildByName(name)) getOwner()->addChild(make(), 0, name);
}

// An area that doesn't exist counts as not touched.
bool CompoTouch::isTouchInArea(const std::string& name, const Touch* touch) const {
    const Node* const area = getOwner()->getChildByName(name);
    return area && qj::node::isTouchedInNode(area, touch);
}

// ---- Listeners

void CompoTouch::replaceListener(TouchListener* next) {
    // This must come before addListener, which overwrites `listener` and with it the only
    // reference to the old one that the component has.
    Director::getInstance()->getEventDispatcher()->removeListener(listener);
    addListener(next);
}

void CompoTouch::addListener(TouchListener* next) {
    listener = next;
    Director::getInstance()->getEventDispatcher()->addListener(listener, getOwner());
}

void CompoTouch::addTouch(Control::Function callback, bool swallow) {
    replaceListener(compo::createButtonListener(getOwner(), std::move(callback), swallow));
}

void CompoTouch::addTouchListener(compo::PointCallback began, compo::PointCallback moved,
                                  compo::PointCallback ended, bool swallow) {
    replaceListener(compo::createPointListener(getOwner(), began, moved, ended, swallow));
}

void CompoTouch::addSlideListener(Handler<void()> tap, compo::SlideCallback slide, Handler<void()> end) {
    // The length has no sign: a finger that moved by (3, -4) reports 5. A caller who needs the
    // side must use the version with two callbacks.
    const auto slideBy = [slide](Vec2 way) { slide(way.length()); };
    replaceListener(compo::createSlideListener(getOwner(), tap, slideBy, end));
}

void CompoTouch::addSlideListener(Handler<void()> tap, compo::SlideCallback left, compo::SlideCallback right,
                                  Handler<void()> end) {
    replaceListener(compo::createSlideListener(getOwner(), tap, compo::bySide(left, right), end));
}

void CompoTouch::addCCTouch(Handler<bool(Touch*, Event*)> began, Handler<void(Touch*, Event*)> moved,
                            Handler<void(Touch*, Event*)> ended, Handler<void(Touch*, Event*)> cancelled) {
    auto* const next = TouchListener::create();
    next->setSwallowTouches(true);
    next->onTouchBegan = std::move(began);
    next->onTouchMoved = std::move(moved);
    next->onTouchEnded = std::move(ended);
    next->onTouchCancelled = std::move(cancelled);
    addListener(next);
}

void CompoTouch::setSwallowTouch(bool swallow) {
    if (listener) listener->setSwallowTouches(swallow);
}

// ---- Places

// Turns y around: it grows upwards in UI points, but downwards in pixels.
static Vec2 upsideDown(Vec2 point) {
    return {point.x, Director::getInstance()->getWindowSize().height - point.y};
}

Vec2 CompoTouch::toGLPos(Vec2 uiPoint) {
    const GLView* const view = Director::getInstance()->getView();
    // The flip comes first, because the window's height is in UI points, and the scale turns the
    // result into pixels. With a height of 600 and a scale of 2, the point (100, 500) becomes
    // (100, 100) and then the pixel (200, 200).
    return upsideDown(uiPoint) * Vec2(view->getScaleX(), view->getScaleY());
}

Vec2 CompoTouch::toUIPos(Vec2 pixel) {
    const GLView* const view = Director::getInstance()->getView();
    // Undoes toGLPos in the opposite order: the pixel (200, 200) is divided to (100, 100) and then
    // flipped to (100, 500).
    return upsideDown({pixel.x / view->getScaleX(), pixel.y / view->getScaleY()});
}

void CompoTouch::touchInUI(Vec2 uiPoint) {
    // The seed counts whole seconds, so two calls within one second get the same id. Their touches
    // still don't overlap, because each tap begins and ends inside one function on the main
    // thread.
    auto seed = static_cast<unsigned>(std::time(nullptr));
    const intptr_t id = rand_r(&seed);  // must differ from the ids of real fingers
    Director::getInstance()->getScheduler()->runOnMainThread([id, uiPoint] {
        GLView* const view = Director::getInstance()->getView();
        view->touch(TouchPhase::Began, id, uiPoint);
        view->touch(TouchPhase::Ended, id, uiPoint);
    });
}

static Vec2 centerOf(const Rect& rect) {
    return {rect.getMidX(), rect.getMidY()};
}

Rect CompoTouch::nodeWorldBox(Node* node) {
    const auto* const scrollView = dynamic_cast<ScrollView*>(node);
    // A scroll view moves its container and not itself. With the container's transform, the box
    // follows the content as it is scrolled.
    const Node* const placed = scrollView ? scrollView->getContainer() : node;
    return transformRect(Rect({}, node->getContentSize()), placed->getNodeToWorldTransform());
}

Vec2 CompoTouch::nodeWorldBoxCenter(Node* node) {
    return centerOf(nodeWorldBox(node));
}

Vec2 CompoTouch::tableWorldBoxCenter(TableView* table) {
    // Uses the table's own transform and its view size, so the result stays the same however far
    // the content is scrolled. nodeWorldBox would not do for this, as it follows the container of
    // a scroll view.
    return centerOf(transformRect(Rect({}, table->getViewSize()), table->getNodeToWorldTransform()));
}

bool CompoTouch::hasVisibleParents(const Node* node) {
    return !qj::node::hasHiddenParents(node);
}
