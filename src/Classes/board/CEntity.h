#pragma once
// What stands in one cell of a board: a node with a value and a picture.

#include <functional>
#include <string>

#include "Classes/map/MapTypes.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Node.h"
#include "json11/json11.hpp"

class CBoard;

class CEntity : public engine::Node {
public:
    virtual int getValue() const { return value; }
    virtual void setValue(int newValue) { value = newValue; }
    virtual CBoard* getCBoard() const { return board; }
    virtual void setCBoard(CBoard* newBoard) { board = newBoard; }

    // Changes the picture; the first one makes the sprite, which is null until then.
    virtual void setSpriteImg(const std::string& name);
    virtual engine::Sprite* getSprite() const { return sprite; }

    // To the middle of the cell. The board's table is not touched: see CBoard::moveTileInstant.
    virtual void moveToInstant(engine::Vec2 newCell);

    // For entities that travel: they take the new cell, animate the way over so many cells and then call the
    // function. This one stays where it is.
    virtual void moveTo(engine::Vec2 newCell, int steps, const std::function<void()>& done);

    virtual json11::Json serialize() const;

    virtual void playDieAni(float /*seconds*/) {}  // turns grey in its place: the game is over

    void setPosAndBoard(engine::Vec2 newCell, CBoard* newBoard);
    engine::Vec2 getCell() const { return cell; }
    int getCellX() const { return cellX; }
    int getCellY() const { return cellY; }

    // The pixels of a cell on this entity's board.
    engine::Vec2 position(engine::Vec2 at, eTileAnchor anchor) const;

protected:
    void setCell(engine::Vec2 newCell);

    engine::Sprite* sprite = nullptr;  // a child
    engine::Vec2 cell;
    int cellX = 0, cellY = 0;  // the same cell
    int value = 0;
    CBoard* board = nullptr;  // owns the entity, not the other way round
};
