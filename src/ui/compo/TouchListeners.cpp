/*
 * Builds touch listeners whose handlers hold the node and the caller's callbacks.
 * createSlideListener builds on createPointListener, and bySide makes a callback that fits its
 * slide parameter. What must last from one touch event to the next lies behind shared pointers, as
 * each handler has its own copy of what it captures. The node is captured as a plain pointer, so
 * it must live as long as touches can reach the listener.
 */
#include "ui/compo/TouchListeners.h"

#include <memory>

#include "ui/qj/node.h"

using namespace engine;

namespace compo {

static constexpr float tapTolerance = 10;

bool isInBoundingBox(const Node* node, Vec2 worldPoint) {
    // The bounding box is in the parent's space, so the point is converted to it. A node without a
    // parent is compared with the world point directly.
    const Node* const parent = node->getParent();
    return node->getBoundingBox().containsPoint(parent ? parent->convertToNodeSpace(worldPoint) : worldPoint);
}

// Measures the straight line from start to finger, not the path. A finger that goes 30 away and
// returns to within 4 gives DragExit and later TouchUpInside.
static float wayOf(const Touch* touch) {
    return touch->getLocation().distance(touch->getStartLocation());
}

TouchListener* createButtonListener(Node* node, Control::Function callback, bool swallow) {
    auto* const listener = TouchListener::create();
    listener->setSwallowTouches(swallow);
    const auto exited = std::make_shared<bool>(false);  // whether DragExit was reported in this touch
    listener->onTouchBegan = [=](Touch* touch, Event*) {
        if (!qj::node::isTouchedInNode(node, touch)) return false;
        *exited = false;
        callback(node, Control::TouchDown);
        return true;
    };
    listener->onTouchMoved = [=](Touch* touch, Event*) {
        if (*exited || wayOf(touch) <= tapTolerance) return;
        *exited = true;
        callback(node, Control::DragExit);
    };
    listener->onTouchEnded = [=](Touch* touch, Event*) {
        if (wayOf(touch) < tapTolerance) callback(node, Control::TouchUpInside);
    };
    listener->onTouchCancelled = [=](Touch*, Event*) { callback(node, Control::TouchCancel); };
    return listener;
}

TouchListener* createPointListener(Node* node, PointCallback began, PointCallback moved, PointCallback ended,
                                   bool swallow) {
    auto* const listener = TouchListener::create();
    listener->setSwallowTouches(swallow);
    listener->onTouchBegan = [=](Touch* touch, Event*) {
        if (!isInBoundingBox(node, touch->getLocation())) return false;
        began(touch->getLocation());
        return true;
    };
    listener->onTouchMoved = [=](Touch* touch, Event*) { moved(touch->getLocation()); };
    listener->onTouchEnded = [=](Touch* touch, Event*) { ended(touch->getLocation()); };
    listener->onTouchCancelled = listener->onTouchEnded;
    return listener;
}

TouchListener* createSlideListener(Node* node, Handler<void()> tap, WayCallback slide, Handler<void()> end) {
    const auto start = std::make_shared<Vec2>();
    return createPointListener(
        node, [=](Vec2 point) { *start = point; },
        [=](Vec2 point) {
            if (point != *start) slide(point - *start);
        },
        [=](Vec2 point) {
            // Only the end point counts, so a finger that slides away and comes back to exactly
            // the start still taps.
            const bool tapped = point == *start;
            end();
            if (tapped) tap();
        },
        true);
}

// Passes the full length, not just the horizontal part: the way (-3, 4) calls left with 5. A
// purely vertical way calls neither.
WayCallback bySide(SlideCallback left, SlideCallback right) {
    return [=](Vec2 way) {
        if (way.x < 0) left(way.length());
        if (way.x > 0) right(way.length());
    };
}

}  // namespace compo
