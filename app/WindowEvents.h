#pragma once
// Turns what the window reports into touches, keys and the application's life cycle.

#include <cstdint>

enum class Finger { Down, Move, Up };

// Frame pixels, y down.
void touchWindow(Finger finger, intptr_t id, float x, float y);

// The same in the window's own units. Touches of the real window and of a script come this way.
void touchPlace(Finger finger, intptr_t id, float x, float y);

// Everything that has happened since the last call, in order.
void readWindowEvents();

// A window that reports nothing, as one without a display, keeps the focus.
bool hasFocus();
