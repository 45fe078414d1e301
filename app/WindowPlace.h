#pragma once
// Where the window stands and how large it is, unless the player says so.

#include <SDL.h>

// In the middle of `room`: 540×960 pixels of an ordinary display, on one whose pixels lie `density` times as
// close that many more. Where the room is smaller, the largest of this shape.
SDL_Rect windowIn(const SDL_Rect& room, float density);

// On the display that the window is on, clear of the desktop's bars and with the frame around it. Before
// there is a window, the place that one without a frame would have.
SDL_Rect windowOnDisplay(SDL_Window* window);
