#pragma once
// The base of boards whose entities may cover several cells.
//
// Such an entity stands in the table once for each of its cells. Walks and collections that go by cells name
// it as often.

#include "Classes/board/TrayBoard.h"
#include "Classes/level/board/CEntityNN.h"

// A board whose entities all belong to the class CEntityNN.
class CBoardNN : public TrayBoard {
public:
    CEntityNN* tileAt(engine::Vec2 cell) const { return static_cast<CEntityNN*>(CBoard::tileAt(cell)); }

    // Writes the entity into the table at all its own cells. The second argument is ignored.
    void insertTile(CEntity* entity, engine::Vec2 unused = {-1, -1}) override;
    // Ignores an entity that the table does not have in its first cell.
    void removeTile(CEntity* entity) override;
    void changeTileValue(CEntity* entity, int value) override;

private:
    void write(const CEntityNN* entity, CEntity* holder, int value);
};
