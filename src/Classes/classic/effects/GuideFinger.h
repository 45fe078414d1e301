#pragma once
// The finger that shows a move to the player.

#include "engine/scene/Node.h"

// It presses the shape at the first point, drags it to the second with its shadow under it, lifts and comes
// back, again and again. Both points are in the parent of finger and shadow, either of which may be missing.
void playGuideFinger(engine::Node* finger, engine::Node* shadow, engine::Vec2 from, engine::Vec2 to);
