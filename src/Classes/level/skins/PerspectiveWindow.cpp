/*
 * Maps board cells to the fixed window that the 3D pictures cover. Cells are first clamped, then
 * shifted by placeInWindow, and the resulting window cell gives the picture's number. Only rows
 * get the extra margin; columns are held to the window itself.
 */
#include "Classes/level/skins/PerspectiveWindow.h"

#include <algorithm>

#include "ui/qj/other.h"

using namespace engine;

namespace perspective {

static Vec2 clampWithRows(Vec2 cell, Size board, int outside) {
    const auto rows = static_cast<float>(outside);
    return {std::clamp(cell.x, 0.0f, board.width - 1), std::clamp(cell.y, -rows, board.height + rows - 1)};
}

Vec2 clampToWindowRows(Vec2 cell, Size board) {
    return clampWithRows(cell, board, margin);
}

Vec2 clampToBoard(Vec2 cell, Size board) {
    return clampWithRows(cell, board, 0);
}

static float placeInWindow(float place, float size, int outside) {
    const int length = static_cast<int>(size);
    // A board of 6 columns is shifted by 1, so its columns 0 to 5 appear at 1 to 6.
    if (length <= window) return place + static_cast<float>((window - length) / 2);
    const auto begin = static_cast<float>((length - window) / 2), rows = static_cast<float>(outside);
    // With 10 columns begin is 1: columns 0 and 1 both give 0, columns 8 and 9 both give 7.
    return std::clamp(place, begin - rows, begin + window - 1 + rows) - begin;
}

Vec2 toWindow(Vec2 cell, Size board) {
    return {placeInWindow(cell.x, board.width, 0), placeInWindow(cell.y, board.height, margin)};
}

int pictureNumber(Vec2 windowCell) {
    return qj::other::indexFromLoc(windowCell, window) + 1;
}

}  // namespace perspective
