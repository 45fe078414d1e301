#pragma once
// What stands on one or several cells of a board.

#include <vector>

#include "Classes/board/CEntity.h"

class CBoardNN;

// The cell of the base is the first of its cells. Moving it means moving its lower left cell, and all others
// with that.
class CEntityNN : public CEntity {
public:
    void setPosAndBoard(engine::Vec2 cell, CBoardNN* board) { setPosAndBoard(std::vector{cell}, board); }
    void setPosAndBoard(const std::vector<engine::Vec2>& cells, CBoardNN* board);

    const std::vector<engine::Vec2>& getCells() const { return cells; }
    virtual CBoardNN* getCBoardNN() const;
    virtual void setCBoardNN(CBoardNN* newBoard);

    // The lowest cell of the column furthest to the left. Without cells it lies outside any map.
    static engine::Vec2 getDLTpos(const std::vector<engine::Vec2>& cells);

    using CEntity::position;
    engine::Vec2 position(const std::vector<engine::Vec2>& at, eTileAnchor anchor) const;  // their middle

    void moveToTposes(engine::Vec2 target);  // the cells only
    void moveToInstant(engine::Vec2 target) override;
    void moveTo(engine::Vec2 target, int steps, const std::function<void()>& done) override;

    json11::Json serialize() const override;

private:
    std::vector<engine::Vec2> cells;
};

// Cells as saved games have them.
json11::Json cellsToJson(const std::vector<engine::Vec2>& cells);
