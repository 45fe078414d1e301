#pragma once
// Listeners that tell the touches of a node in simple terms. They belong at the node's place in the scene.

#include "engine/base/Handler.h"
#include "engine/events/Listeners.h"
#include "engine/widgets/Control.h"

namespace compo {

using PointCallback = engine::Handler<void(engine::Vec2 worldPoint)>;
using WayCallback = engine::Handler<void(engine::Vec2 way)>;  // from the start of the touch
using SlideCallback = engine::Handler<void(float distance)>;

// Whether a place in the world lies in the node's bounding box.
bool isInBoundingBox(const engine::Node* node, engine::Vec2 worldPoint);

// Touch down, drag exit, touch up inside and cancel, with a tolerance of 10 points.
engine::TouchListener* createButtonListener(engine::Node* node, engine::Control::Function callback,
                                            bool swallow);

// Touches that begin in the bounding box. A cancelled touch ends like any other.
engine::TouchListener* createPointListener(engine::Node* node, PointCallback began, PointCallback moved,
                                           PointCallback ended, bool swallow);

// The same, as ways of the finger. A touch that ends just where it began was a tap, told after its end.
engine::TouchListener* createSlideListener(engine::Node* node, engine::Handler<void()> tap, WayCallback slide,
                                           engine::Handler<void()> end);

// Hands the length of a way to the side to which it leads.
WayCallback bySide(SlideCallback left, SlideCallback right);

}  // namespace compo
