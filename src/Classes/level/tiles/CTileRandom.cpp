/*
 * Puts a random element from the tile's list into its cell, then removes the tile at once, without
 * waiting for the erase delay.
 */
#include "Classes/level/tiles/CTileRandom.h"

#include "Classes/level/board/CVexaBoardLv.h"
#include "engine/base/Random.h"

void CTileRandom::on2dTileErase() {
    _board->createMyBlockTile(getCell(), engine::Random::oneOf(_randomTypes));
    removeSelf();
}
