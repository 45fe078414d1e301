#pragma once
// Plays the board that is shown, classic or of a level, by dragging shapes.

#include <functional>
#include <string>

#include "Classes/board/TrayBoard.h"
#include "Session.h"
#include "tools/players/Board.h"

class Hand {
public:
    explicit Hand(Session& session) : session(session) {}

    // Drags a shape to where it fits, and sees it land. False when there is nothing to drag now.
    bool move(Temper temper);

    void playUntil(const std::function<bool()>& condition, Temper temper);

    // The board, the shapes beside it, and all texts.
    static std::string describe();

private:
    struct Aim {
        TrayShape* shape = nullptr;
        engine::Vec2 cell;  // the board's, for the top left of the shape's grid
    };
    Aim choose(const TrayBoard& board, Temper temper);
    bool drag(TrayBoard& board, Aim aim);

    Session& session;
};
