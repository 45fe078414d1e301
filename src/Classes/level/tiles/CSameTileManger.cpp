/*
 * Keeps, for each element type of a board, a list of pointers to its tiles, and runs the behaviour
 * that concerns a type as a whole. `createTileMangers` makes the lists and ties them to the board;
 * tiles are then registered and removed one by one. Two types do more: one prepares shared
 * animations, the other lets flowers eat.
 */
#include "Classes/level/tiles/CSameTileManger.h"

#include <algorithm>

#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/data/TileKind.h"
#include "Classes/level/tiles/CTileFlowerEat.h"
#include "engine/base/Random.h"
#include "engine/drawing/AnimationCache.h"
#include "ui/qj/sprite.h"

using engine::Vec2;

// Forgets the old tiles without deleting them, since the list does not own them.
void CSameTileManger::init(int type, CVexaBoardLv* board) {
    _type = type;
    _board = board;
    _tiles.clear();
}

bool CSameTileManger::registerTile(CVexaTileLv* tile) {
    if (tile->getValue() != _type) return false;
    // Duplicates are not checked. A tile registered twice would be counted twice, and `removeTile`
    // takes out only its first entry.
    _tiles.push_back(tile);
    return true;
}

bool CSameTileManger::removeTile(CVexaTileLv* tile) {
    const auto found = std::ranges::find(_tiles, tile);
    if (found == _tiles.end()) return false;
    _tiles.erase(found);
    return true;
}

// ---- Tiles that change their colour.

void CTileColorChangeManger::initWithBoard(CVexaBoardLv* board) {
    TileMangerOf::initWithBoard(board);
    std::vector<engine::SpriteFrame*> frames;
    for (const char* color : {"Blue", "Green", "Red", "Orange"})
        frames.push_back(qj::sprite::getSpriteFrameU(std::string("ColorChange_") + color + ".png"));
    engine::AnimationCache* const cache = engine::AnimationCache::getInstance();
    cache->add(engine::Animation::create(frames, 0.08f), "ColorChangeOnce");
    // Only ColorChangeRepeat has this last picture.
    frames.push_back(qj::sprite::getSpriteFrameU("ColorChange_Any.png"));
    cache->add(engine::Animation::create(frames, 0.15f), "ColorChangeRepeat");
}

// ---- Flowers.

static bool isFood(const CVexaTileLv* tile) {
    // A tile is hidden while a flower eats it. No other flower may eat it then.
    if (!tile || tile->hasCoverTile() || !tile->isVisible()) return false;
    const int type = tile->getValue();
    return type == eEleNormal || isColor(type);
}

void CTileFlowerEatManger::initWithBoard(CVexaBoardLv* board) {
    init(eEleFlowerEat, board);
    canEat = 1;
}

void CTileFlowerEatManger::checkEatTile() {
    if (!canEat) return;
    // Shuffles the list itself, so the order that `getTiles` shows changes too and must not be
    // relied on.
    std::ranges::shuffle(_tiles, engine::Random::engine());
    for (CVexaTileLv* const flower : _tiles) {
        // A covered flower loses its chance, but the search goes on with the next one.
        if (flower->hasCoverTile()) continue;
        std::vector<Vec2> offsets = _board->getMap().getAroundTposesOffsetArr(flower->getCell(), false);
        std::ranges::shuffle(offsets, engine::Random::engine());
        for (const Vec2 offset : offsets) {
            const Vec2 cell = flower->getCell() + offset;
            if (!isFood(_board->levelTileAt(cell))) continue;
            // The cast relies on `registerTile`, which lets only tiles with the value
            // `eEleFlowerEat` into this list.
            static_cast<CTileFlowerEat*>(flower)->eatAnim(cell);
            // Ends the whole search, so one call starts at most one meal.
            return;
        }
    }
}

// ---- The lists for all element types of a board.

TileMangers createTileMangers(CVexaBoardLv* board) {
    TileMangers mangers;
    for (const TileKind& kind : tileKinds())
        if (kind.makeManger) mangers[kind.type] = kind.makeManger();
    // Kinds without a `makeManger` have no entry in the map, so a lookup by type may find nothing.
    for (const auto& [type, manger] : mangers) manger->initWithBoard(board);
    return mangers;
}
