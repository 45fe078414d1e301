#include "WindowPlace.h"

#include <algorithm>
#include <cstdlib>
#include <string>

#include "Desktop.h"

namespace {

// Only X11 counts windows in pixels: other desktops enlarge them by themselves where pixels are small. A
// display that does not tell its size is taken for one as high as others, whose rows are 1080.
float densityOf(int display) {
    if (SDL_GetCurrentVideoDriver() != std::string("x11")) return 1;
    constexpr float ordinary = 96;  // pixels an inch
    float pixels = 0;
    if (SDL_GetDisplayDPI(display, &pixels, nullptr, nullptr) == 0) return std::max(1.0f, pixels / ordinary);
    SDL_Rect all;
    return SDL_GetDisplayBounds(display, &all) == 0 ? std::max(1.0f, static_cast<float>(all.h / 1080)) : 1;
}

// Wayland tells neither the desktop's bars nor the frame that a window will get; to programs that speak X11,
// some of its desktops do. Together they are seldom higher than this.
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
