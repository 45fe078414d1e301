#pragma once
// Chooses the place and the size of the window, for players who name no size.

#include <SDL.h>

// Returns the place of a window in the middle of `room`. The window has 540×960 pixels, times `density`,
// which tells how many times denser the pixels are than ordinary ones. If `room` is too small for that, the
// window is as large as fits, in the same shape.
SDL_Rect windowIn(const SDL_Rect& room, float density);

// Returns where a window should lie on its display: clear of the desktop's bars and with room for the frame
// around the window. Before the window is open, `window` is null and the frame counts as 0.
SDL_Rect windowOnDisplay(SDL_Window* window);
