#pragma once

#include <functional>
#include <string>

#include "Classes/board/TrayBoard.h"
#include "Session.h"
#include "players/Board.h"

// Plays the board on the screen, in the classic game or in a level, by dragging shapes.
class Hand {
public:
    explicit Hand(Session& session) : session(session) {}

    // Drags a shape to a place where it fits and waits until it has landed. Returns false when no shape can
    // be dragged at present.
    bool move(Temper temper);

    void playUntil(const std::function<bool()>& condition, Temper temper);

    // Returns a text that tells which cells of the board are filled, which shapes wait to be placed and which
    // texts the screen shows.
    static std::string describe();

private:
    struct Aim {
        TrayShape* shape = nullptr;
        engine::Vec2 cell;  // the cell of the board where the top left of the shape's grid goes
    };
    Aim choose(const TrayBoard& board, Temper temper);
    bool drag(TrayBoard& board, Aim aim);

    Session& session;
};
