#include "WindowPlace.h"

#include <algorithm>
#include <cstdlib>
#include <string>

#include "Desktop.h"

namespace {

// Returns how many times denser the display's pixels are than ordinary ones, but at least 1. Outside X11
// returns 1, because other desktops enlarge windows by themselves. If the display does not tell its density,
// estimates it from the height: an ordinary display has 1080 rows.
float densityOf(int display) {
    if (SDL_GetCurrentVideoDriver() != std::string("x11")) return 1;
    constexpr float ordinary = 96;  // pixels per inch of an ordinary display
    float pixels = 0;
    if (SDL_GetDisplayDPI(display, &pixels, nullptr, nullptr) == 0) return std::max(1.0f, pixels / ordinary);
    SDL_Rect all;
    return SDL_GetDisplayBounds(display, &all) == 0 ? std::max(1.0f, static_cast<float>(all.h / 1080)) : 1;
}

// Makes `room` smaller, so that the desktop's bars and the window's frame fit beside the window. Needed only
// on Wayland, where a program cannot ask for the size of the bars. A room that is smaller than the display
// leaves out the bars already, and is not changed.
void leaveRoomForBars(SDL_Rect& room, int display) {
    constexpr int rows = 80;
    SDL_Rect all;
    const bool isTold = SDL_GetDisplayBounds(display, &all) != 0 || !SDL_RectEquals(&room, &all);
    if (isTold || !std::getenv("WAYLAND_DISPLAY")) return;
    room.y += rows / 2;
    room.h -= rows;
}

}  // namespace

SDL_Rect windowIn(const SDL_Rect& room, float density) {
    constexpr float width = 540, height = 960;
    const float scale = std::min({density, room.w / width, room.h / height});
    const int w = static_cast<int>(width * scale), h = static_cast<int>(height * scale);
    return {room.x + (room.w - w) / 2, room.y + (room.h - h) / 2, w, h};
}

SDL_Rect windowOnDisplay(SDL_Window* window) {
    const int display = std::max(0, SDL_GetWindowDisplayIndex(window));
    SDL_Rect room;
    if (!Desktop::isSeen() || SDL_GetDisplayUsableBounds(display, &room) != 0) return {0, 0, 540, 960};
    int top = 0, left = 0, bottom = 0, right = 0;
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
    room = {room.x + left, room.y + top, room.w - left - right, room.h - top - bottom};
    leaveRoomForBars(room, display);
    return windowIn(room, densityOf(display));
}
