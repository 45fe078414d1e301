#pragma once

#include <vector>

#include "Classes/board/CEntity.h"

class CBoardNN;

// An entity that covers one or several cells. `getCell` returns the first of these cells. Functions that move
// the entity take the new place of its lower left cell; the other cells move along.
class CEntityNN : public CEntity {
public:
    void setPosAndBoard(engine::Vec2 cell, CBoardNN* board) { setPosAndBoard(std::vector{cell}, board); }
    void setPosAndBoard(const std::vector<engine::Vec2>& cells, CBoardNN* board);

    const std::vector<engine::Vec2>& getCells() const { return cells; }
    virtual CBoardNN* getCBoardNN() const;
    virtual void setCBoardNN(CBoardNN* newBoard);

    // Returns the lower left cell: the lowest one in the leftmost column. Without cells, the result lies
    // outside any map.
    static engine::Vec2 getDLTpos(const std::vector<engine::Vec2>& cells);

    using CEntity::position;
    // Returns the middle of these cells: the average of their anchor points.
    engine::Vec2 position(const std::vector<engine::Vec2>& at, eTileAnchor anchor) const;

    // Moves the entity's cells, so that the lower left one becomes `target`. The node stays where it is
    // drawn.
    void moveToTposes(engine::Vec2 target);
    void moveToInstant(engine::Vec2 target) override;
    void moveTo(engine::Vec2 target, int steps, const std::function<void()>& done) override;

    json11::Json serialize() const override;

private:
    std::vector<engine::Vec2> cells;
};

// Returns the cells in the form that saved games have.
json11::Json cellsToJson(const std::vector<engine::Vec2>& cells);
