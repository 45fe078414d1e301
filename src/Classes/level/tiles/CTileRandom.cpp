#include "Classes/level/tiles/CTileRandom.h"

#include "Classes/level/board/CVexaBoardLv.h"
#include "engine/base/Random.h"

void CTileRandom::on2dTileErase() {
    const int last = static_cast<int>(_randomTypes.size()) - 1;
    _board->createMyBlockTile(getCell(), _randomTypes[static_cast<size_t>(engine::Random::integer(0, last))]);
    removeSelf();
}
