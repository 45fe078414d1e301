#include "Classes/level/board/CBoardNN.h"

using engine::RefPtr;

// Enters `holder` and `value` into the board's table at each cell of `entity`. A null `holder` empties the
// cells.
void CBoardNN::write(const CEntityNN* entity, CEntity* holder, int value) {
    for (const engine::Vec2 cell : entity->getCells()) {
        if (!map.beValidLoc(cell)) continue;
        slotAt(cell) = holder;
        map.setTileGidAt(cell, value);
    }
}

void CBoardNN::insertTile(CEntity* entity, engine::Vec2 /*unused*/) {
    write(static_cast<CEntityNN*>(entity), entity, entity->getValue());
}

void CBoardNN::removeTile(CEntity* entity) {
    if (tileAt(entity->getCell()) != entity) return;
    const RefPtr<CEntity> kept = entity;
    write(static_cast<CEntityNN*>(entity), nullptr, map.getDefValue());
}

void CBoardNN::changeTileValue(CEntity* entity, int value) {
    entity->setValue(value);
    for (const engine::Vec2 cell : static_cast<CEntityNN*>(entity)->getCells())
        if (map.beValidLoc(cell)) map.setTileGidAt(cell, entity->getValue());
}
