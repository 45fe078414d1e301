#pragma once
// Turns what the window reports into touches, keys and the application's life cycle.

#include <cstdint>

#include "engine/events/Touch.h"

// Hands a touch at a design point to the game. While an ad covers the game, a press closes the ad instead.
void touchGame(engine::TouchPhase phase, intptr_t finger, engine::Vec2 point);

// Hands a touch at a place of the window to the game, as `touchGame` does. Places are in the window's own
// units, with y downwards.
void touchWindow(engine::TouchPhase phase, intptr_t finger, engine::Vec2 place);

// Handles everything that has happened to the window since the last call, in order.
void readWindowEvents();

// Returns whether the window has the focus. Always returns true without a display.
bool hasFocus();
