#pragma once

#include "Classes/board/TrayBoard.h"
#include "Classes/level/board/CEntityNN.h"

// The base of boards whose entities, all of the class CEntityNN, may cover several cells. The board's table
// holds such an entity in each cell that the entity covers: whoever walks through the table cell by cell
// meets the entity several times.
class CBoardNN : public TrayBoard {
public:
    CEntityNN* tileAt(engine::Vec2 cell) const { return static_cast<CEntityNN*>(CBoard::tileAt(cell)); }

    // Enters the entity in the board's table, at each cell that the entity covers. The second argument is
    // ignored.
    void insertTile(CEntity* entity, engine::Vec2 unused = {-1, -1}) override;
    // Takes the entity out of the table. Does nothing if the entity is not in the table.
    void removeTile(CEntity* entity) override;
    void changeTileValue(CEntity* entity, int value) override;

private:
    void write(const CEntityNN* entity, CEntity* holder, int value);
};
