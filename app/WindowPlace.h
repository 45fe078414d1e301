#pragma once
// Where the window stands and how large it is, unless the player names a size.

#include <SDL.h>

// Returns the place of a window in the middle of `room`. It has 540×960 pixels, times `density`: how many
// times denser the pixels are than ordinary ones. Where the room is too small for that, it is the largest of
// this shape.
SDL_Rect windowIn(const SDL_Rect& room, float density);

// Returns the place for the window on its display, clear of the desktop's bars and with room for the frame
// around it. Null stands for a window that is not open yet: its frame is not known and counts as 0.
SDL_Rect windowOnDisplay(SDL_Window* window);
