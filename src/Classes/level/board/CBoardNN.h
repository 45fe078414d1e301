#pragma once
// The base of boards whose entities may cover several cells.
//
// The table names such an entity in each of its cells, and so does every walk and collection that goes by
// cells.

#include "Classes/board/TrayBoard.h"
#include "Classes/level/board/CEntityNN.h"

// All its entities are CEntityNN.
class CBoardNN : public TrayBoard {
public:
    CEntityNN* tileAt(engine::Vec2 cell) const { return static_cast<CEntityNN*>(CBoard::tileAt(cell)); }

    // The entity's own cells count.
    void insertTile(CEntity* entity, engine::Vec2 unused = {-1, -1}) override;
    void removeTile(CEntity* entity) override;  // if it stands in its first cell
    void changeTileValue(CEntity* entity, int value) override;

private:
    void write(const CEntityNN* entity, CEntity* holder, int value);
};
