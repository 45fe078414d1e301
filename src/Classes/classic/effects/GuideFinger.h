#pragma once

#include "engine/scene/Node.h"

// Shows the player a move again and again: the finger presses the shape at `from`, drags it to `to` with the
// shadow under it, lifts and comes back. Both points are coordinates in the parent of finger and shadow.
// Either node may be null.
void playGuideFinger(engine::Node* finger, engine::Node* shadow, engine::Vec2 from, engine::Vec2 to);

// Lets a line around the finger's target blink in time with the finger.
void blinkWithGuideFinger(engine::Node* line);
