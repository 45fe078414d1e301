#pragma once
// Turns what the window reports into touches, keys and the application's life cycle.

#include <cstdint>

enum class Finger { Down, Move, Up };

// Hands a touch to the game. While an ad covers the game, a press closes the ad instead. The place is in
// frame pixels, y down.
void touchWindow(Finger finger, intptr_t id, float x, float y);

// Like `touchWindow`, but the place is in the window's own units. Used for real touches and for those of a
// script.
void touchPlace(Finger finger, intptr_t id, float x, float y);

// Handles everything that has happened to the window since the last call, in order.
void readWindowEvents();

// Returns whether the window has the focus. Always returns true without a display.
bool hasFocus();
