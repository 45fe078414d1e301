#pragma once

#include <functional>
#include <string>

#include "Classes/map/MapTypes.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Node.h"
#include "json11/json11.hpp"

class CBoard;

// What stands in one cell of a board: a node with a value and a picture.
class CEntity : public engine::Node {
public:
    virtual int getValue() const { return value; }
    virtual void setValue(int newValue) { value = newValue; }
    virtual CBoard* getCBoard() const { return board; }
    virtual void setCBoard(CBoard* newBoard) { board = newBoard; }

    // Changes the picture. The first call makes the sprite, which is null until then.
    virtual void setSpriteImg(const std::string& name);
    virtual engine::Sprite* getSprite() const { return sprite; }

    // Moves the entity to the middle of the cell at once. CBoard::moveTileInstant also changes the board's
    // table of cells.
    virtual void moveToInstant(engine::Vec2 newCell);

    // Called when the board moves the entity to another cell. The base does nothing; overrides store the new
    // cell. An override that animates the move, which is `steps` cells long, calls `done` at the end.
    virtual void moveTo(engine::Vec2 newCell, int steps, const std::function<void()>& done);

    virtual json11::Json serialize() const;

    // Called at the end of a game. Tiles override this to turn grey; other entities do nothing.
    virtual void playDieAni(float /*seconds*/) {}

    // Pushes the entity in the direction `dir` after `delay` seconds, and lets it come back. Meanwhile it
    // grows by `scaleAdd`. A slanted push moves it only up or down.
    void shakeAni(float delay, eDir dir, int distance, float scaleAdd);

    void setPosAndBoard(engine::Vec2 newCell, CBoard* newBoard);
    engine::Vec2 getCell() const { return cell; }
    int getCellX() const { return cellX; }
    int getCellY() const { return cellY; }

    // Returns where a cell's anchor point lies on the entity's board, in pixels.
    engine::Vec2 position(engine::Vec2 at, eTileAnchor anchor) const;

protected:
    void setCell(engine::Vec2 newCell);
    virtual float getShakeTime() const { return 0; }  // seconds that the whole of shakeAni takes

    engine::Sprite* sprite = nullptr;  // the entity's picture, a child of this node
    engine::Vec2 cell;
    int cellX = 0, cellY = 0;  // column and row of `cell` as whole numbers
    int value = 0;
    CBoard* board = nullptr;  // the board that this entity belongs to
};
