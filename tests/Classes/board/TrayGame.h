#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <vector>

#include "Classes/board/TrayBoard.h"
#include "players/Screen.h"
#include "support/QuietBoards.h"
#include "support/Screen.h"

// A board on a screen, and a finger that carries the shapes of its tray.
template <class Board>
class TrayGame : public testing::Test {
protected:
    // Returns the node on which a finger picks up the shape of a slot.
    virtual const engine::Node* placeOf(int slot) const = 0;

    void end() {
        if (board) board->removeFromParent();
        board.reset();
    }
    void wait(float seconds) {
        for (constexpr float frame = 1.0f / 60; seconds > 0; seconds -= frame) screen.show(frame);
    }
    std::string dealt() const {  // "x" for a shape
        std::string slots;
        for (const TrayShape* const shape : board->getShapes()) slots += shape ? 'x' : '.';
        return slots;
    }
    static engine::Vec2 cornerOf(const std::vector<engine::Vec2>& cells) {
        engine::Vec2 corner(9, 9);
        for (const engine::Vec2 cell : cells)
            corner = {std::min(corner.x, cell.x), std::min(corner.y, cell.y)};
        return corner;
    }

    bool pickUp(int slot) {
        touch = new engine::Touch(0, screen::middleOf(placeOf(slot)));
        touch->release();
        held = board->getShapes().at(static_cast<size_t>(slot));
        const bool taken = board->onTouchBegan(touch);
        wait(0.15f);
        return taken;
    }
    // The top left of the shape's cells goes to the cell, or a little off it.
    void carryTo(engine::Vec2 cell, engine::Vec2 off = {}) {
        const engine::Vec2 target =
            screen::middleOver(*board, cell - cornerOf(held->getCells()), *held) + off;
        touch->moveTo(touch->getLocation() + target - screen::middleOf(held));
        board->onTouchMoved(touch);
        wait(0.05f);
    }
    void letGo() { board->onTouchEnded(touch); }
    void put(int slot, engine::Vec2 cell) {
        ASSERT_TRUE(pickUp(slot));
        carryTo(cell);
        letGo();
        wait(0.2f);
    }

    ScreenOf<360, 640> screen;
    engine::RefPtr<Board> board;
    engine::RefPtr<engine::Touch> touch;
    engine::RefPtr<TrayShape> held;
};
