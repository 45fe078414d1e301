/*
 * Plays the game as a person would, by dragging shapes from the tray onto the board with a
 * simulated finger. Each move reads the shapes and tiles on screen, picks a shape and a cell, and
 * then drags while the session plays frames. The board's own state decides when to let go and
 * whether the shape has landed. A game that gets stuck or never ends is reported through the
 * session.
 */
#include "Hand.h"

#include <algorithm>
#include <array>

#include "app/WindowEvents.h"
#include "players/Screen.h"

using namespace engine;

namespace {

constexpr int slots = 3;

// Returns the shape in each slot, null for an empty slot.
std::array<TrayShape*, slots> shapesShown() {
    std::array<TrayShape*, slots> shapes{};
    for (TrayShape* shape : screen::all<TrayShape>())
        if (shape->getStatus() == eShapeInSlot) shapes.at(static_cast<size_t>(shape->getSlot())) = shape;
    return shapes;
}

// Packs the board into 64 bits, row by row: the tile in column 3 of row 2 is bit 2 * 8 + 3 = 19.
uint64_t tilesOf(const TrayBoard& board) {
    uint64_t tiles = 0;
    for (int i = 0; i < 64; ++i)
        if (!board.isBlankAt(Vec2(static_cast<float>(i % 8), static_cast<float>(i / 8))))
            tiles |= uint64_t{1} << i;
    return tiles;
}

}  // namespace

Hand::Aim Hand::choose(const TrayBoard& board, Temper temper) {
    const auto shapes = shapesShown();
    // When the board names the next shape itself, as an index from 0 on, that choice goes before
    // any other and the temper plays no part.
    if (const int guided = board.getNextShapeOpIdx(); guided >= 0)
        return {shapes.at(static_cast<size_t>(guided)), board.getNextShapeArmTpos()};

    std::vector<std::vector<Vec2>> cells;
    // An empty slot keeps its place as an empty list, so that the slot chosen below is also the
    // index into `shapes`.
    for (const TrayShape* shape : shapes) cells.push_back(shape ? shape->getCells() : std::vector<Vec2>());
    const auto place =
        Board(tilesOf(board)).choose(cells, temper, [this](int sides) { return session.dice(sides); });
    if (!place) return {};
    return {shapes[static_cast<size_t>(place->slot)], place->cell};
}

// Returns false when there is no board, nothing to place, or the drag does not start or breaks
// off. The caller may then try again in a later frame.
bool Hand::move(Temper temper) {
    auto* const board = screen::front<TrayBoard>();
    const Aim aim = board ? choose(*board, temper) : Aim();
    return aim.shape && drag(*board, aim);
}

// Moves the finger one step in each frame until the board shows that the shape would land in the cell, then
// lets go.
bool Hand::drag(TrayBoard& board, Aim aim) {
    constexpr int mostSteps = 120;
    // The frames played below may remove the board or the shape from the scene. These references
    // keep both alive until the end.
    const RefPtr<TrayBoard> kept(&board);
    const RefPtr<TrayShape> shape(aim.shape);
    Vec2 finger = shape->convertToWorldSpaceAR({});
    touchGame(TouchPhase::Began, 0, finger);
    session.playFrames(1);
    if (!board.isDragging()) {  // the board does not let shapes be picked up yet
        touchGame(TouchPhase::Ended, 0, finger);
        return false;
    }
    const Vec2 target = screen::middleOver(board, aim.cell, *shape);
    for (int i = 0; i < mostSteps && board.isDragging(); ++i) {
        // Measured from the shape and not from the finger, since it is the shape that has to reach
        // the target.
        const Vec2 way = target - shape->convertToWorldSpaceAR({});
        if (way.length() < 6 && board.getDragShapeTpos() == aim.cell) break;
        if (shape->isLifted()) {
            const float step = std::min(way.length(), 60.0f);
            // Goes at most 60 points a frame, so a way of 150 begins with a step of 60. Within one
            // point of the target it nudges the finger by (1, 1) instead, which also avoids
            // dividing by zero.
            finger = finger + (way.length() > 1 ? way * (step / way.length()) : Vec2(1, 1));
            touchGame(TouchPhase::Moved, 0, finger);
        }
        session.playFrames(1);
    }
    if (!board.isDragging()) {
        // The drag ended without the finger letting go. The touch still has to end, or the next
        // move would begin with a finger already down.
        touchGame(TouchPhase::Ended, 0, finger);
        return false;
    }
    // Asked before the finger lets go, while the drag is still on.
    const bool isThere = board.getDragShapeTpos() == aim.cell;
    touchGame(TouchPhase::Ended, 0, finger);
    const bool lands = session.playUntil([&] { return !board.isDragging(); }, mostSteps);
    if (!isThere || !lands || shape->getStatus() == eShapeInSlot)
        session.fail("a dragged shape does not land");
    return true;
}

void Hand::playUntil(const std::function<bool()>& condition, Temper temper) {
    // A game that has not ended after `mostMoves` moves counts as endless. The game counts as stuck when no
    // shape can be dragged for `patience` frames.
    constexpr int mostMoves = 1000, patience = 900;
    int idle = 0;
    for (int moves = 0; !condition();) {
        if (move(temper)) {
            // Only failures in a row count as being stuck.
            idle = 0;
            if (++moves > mostMoves) session.fail("the game does not end");
        } else if (++idle > patience) {
            session.fail("the game does not go on");
        }
        session.playFrames(1);
    }
}

// Puts the state into one line: the tiles as a number, then a "|" for each slot with its cells as
// column and row, then the texts on screen. An empty board with two cells in the first slot begins
// "0 | 00 10 | |".
std::string Hand::describe() {
    std::string text;
    if (const auto* board = screen::front<TrayBoard>()) text = std::to_string(tilesOf(*board));
    for (const TrayShape* shape : shapesShown()) {
        text += " |";
        if (!shape) continue;
        for (const Vec2 cell : shape->getCells())
            text += " " + std::to_string(static_cast<int>(cell.x)) + std::to_string(static_cast<int>(cell.y));
    }
    for (const std::string& shown : screen::texts()) text += " [" + shown + "]";
    return text;
}
