#pragma once
// Listeners that report what fingers do on a node: press, move, tap or slide. The caller must add them to
// the event dispatcher, for the same node.

#include "engine/base/Handler.h"
#include "engine/events/Listeners.h"
#include "engine/widgets/Control.h"

namespace compo {

using PointCallback = engine::Handler<void(engine::Vec2 worldPoint)>;
// `way` leads from the place where the touch began to the finger.
using WayCallback = engine::Handler<void(engine::Vec2 way)>;
using SlideCallback = engine::Handler<void(float distance)>;

// Returns whether a point of the world lies in the node's bounding box.
bool isInBoundingBox(const engine::Node* node, engine::Vec2 worldPoint);

// Returns a listener that reports touches as a button does: touch down, drag exit, touch up inside and
// cancel. A finger that moves less than 10 points is not dragging.
engine::TouchListener* createButtonListener(engine::Node* node, engine::Control::Function callback,
                                            bool swallow);

// Returns a listener that reports touches that begin in the node's bounding box. `ended` is also called for a
// cancelled touch.
engine::TouchListener* createPointListener(engine::Node* node, PointCallback began, PointCallback moved,
                                           PointCallback ended, bool swallow);

// Returns a listener for touches that begin in the node's bounding box. `slide` gets the way from the start
// of the touch to the finger. A touch that ends just where it began is a tap, which is reported after `end`.
engine::TouchListener* createSlideListener(engine::Node* node, engine::Handler<void()> tap, WayCallback slide,
                                           engine::Handler<void()> end);

// Returns a callback that calls `left` for ways to the left and `right` for ways to the right, with the
// length of the way.
WayCallback bySide(SlideCallback left, SlideCallback right);

}  // namespace compo
