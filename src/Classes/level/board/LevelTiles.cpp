// Tiles come onto the board and leave it.

#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/tiles/CSameTileManger.h"
#include "Classes/level/tiles/CTileBall.h"
#include "Classes/level/tiles/CTileBallBox.h"
#include "Classes/level/tiles/CTileBirdNest.h"
#include "Classes/level/tiles/CTileBomb.h"
#include "Classes/level/tiles/CTileCannon.h"
#include "Classes/level/tiles/CTileColorChange.h"
#include "Classes/level/tiles/CTileDice.h"
#include "Classes/level/tiles/CTileFlowerEat.h"
#include "Classes/level/tiles/CTileMail.h"
#include "Classes/level/tiles/CTileMusicBox.h"
#include "Classes/level/tiles/CTileRandom.h"

using engine::Vec2;

namespace {

bool coversFourCells(int type) {
    return type == eEleMusicBox || type == eEleBirdNest;
}

// Returns a new tile that is not on the board yet, or null for a type without a tile class.
// createTile takes over from there. `params` matters only to the bird nest, and `level` only to
// tiles that change colour or are random.
CVexaTileLv* makeTile(CVexaBoardLv* board, const std::vector<Vec2>& cells, int type,
                      const std::vector<int>& params, const sLvlCfgLv& level) {
    switch (type) {
        case eEleNormal:
        case eEleSolid:
        case eEleColor1:
        case eEleColor2:
        case eEleColor3:
        case eEleColor4:
        case eEleColor5:
        case eEleColor6:
            return new CTileBasic(board, cells, type);
        case eEleMagnet:
            return new CTileMagnet(board, cells, type);
        case eEleBall:
            return new CTileBall(board, cells, type, type);
        case eEleMusicBox:
            return new CTileMusicBox(board, cells, type);
        case eEleBirdNest:
            return new CTileBirdNest(board, cells, type, params);
        case eEleCannon:
            return new CTileCannon(board, cells, type);
        case eEleBallBox:
            // Both kinds of ball box are built with the type eEleBallBox, and only the last
            // argument tells them apart. Code that looks for boxes by value therefore has to use
            // eEleBallBox.
            return new CTileBallBox(board, cells, eEleBallBox, 1);
        case eEleBallBoxClosed:
            return new CTileBallBox(board, cells, eEleBallBox, 2);
        case eEleFlowerEat:
            return new CTileFlowerEat(board, cells, type);
        case eEleDice:
            return new CTileDice(board, cells, type);
        case eEleStar:
            return new CTileStar(board, cells, type);
        case eEleTimerBomb:
            return new CTileBomb(board, cells, type);
        case eEleColorChange: {
            auto* const tile = new CTileColorChange(board, cells, type);
            tile->setColorTypeArr(level.blockColors);
            return tile;
        }
        case eEleRandom: {
            auto* const tile = new CTileRandom(board, cells, type);
            // With an empty list the setter is not called, and the tile keeps what its constructor
            // gave it.
            if (!level.randomTypes.empty()) tile->setRandomTypesVec(level.randomTypes);
            return tile;
        }
        case eEleRedGem2:
            return new TileRedGem2(board, cells, type);
        case eEleGreenGem2:
            return new TileGreenGem2(board, cells, type);
        case eElePinkGem2:
            return new TilePinkGem2(board, cells, type);
        case eEleYellowGem2:
            return new TileYellowGem2(board, cells, type);
        case eEleBlueGem2:
            return new TileBlueGem2(board, cells, type);
        case eEleMail:
            return new CTileMail(board, cells, type);
        case eEleSpecialBlock:
            return new CTileSpecialBlock(board, cells, type);
        default:
            return nullptr;
    }
}

}  // namespace

// Returns null, and leaves the board as it was, if a needed cell is off the board or taken, or if
// makeTile does not know the type. Callers rely on this, for example when no blank cell is left.
CVexaTileLv* CVexaBoardLv::createTile(Vec2 cell, int type, bool animated, const std::vector<int>& params) {
    // Large tiles stand on the cell, and on those to the right of it and above.
    std::vector<Vec2> cells = {cell};
    if (coversFourCells(type))
        for (const eDir dir : {eDirRight, eDirUp, eDirUpRight})
            cells.push_back(getMap().tposAtTpos(cell, dir));
    // All cells are checked before anything is made, so a large tile is never inserted with only
    // some of its cells.
    for (const Vec2 one : cells)
        if (!getMap().beValidLoc(one) || tileAt(one)) return nullptr;

    CVexaTileLv* const tile = makeTile(this, cells, type, params, _lvlCfg);
    if (!tile) return nullptr;
    tile->autorelease();
    insertTile(tile);
    tile->addSelf(animated);
    // Asks the tile for its value instead of using `type`, because makeTile may build with another
    // type, as for the closed ball box. removeTile finds the manager by the same value, so both
    // must stay alike.
    if (CSameTileManger* const manger = mangerOf(tile->getValue())) manger->registerTile(tile);
    tile->setLocalZOrder(getTileZorder(cell));
    updateAroundTileSplitShadow(tile);
    return tile;
}

CVexaTileLv* CVexaBoardLv::createMyBlockTile(Vec2 cell, const std::string& elementName) {
    return createTile(cell, _block3dLevelConfig()->eleNameTypes[elementName], true);
}

// Takes the tile out of the board and out of its manager's list. The node itself is left to the
// caller: disappearTileAt lets its end play, while changeANormalTileToBomb detaches it at once.
void CVexaBoardLv::removeTile(CEntity* tile) {
    // The board may hold the last reference, and the tile's value is still read after the board
    // has let go of it.
    const engine::RefPtr<CEntity> kept = tile;
    CBoardNN::removeTile(tile);
    if (CSameTileManger* const manger = mangerOf(tile->getValue()))
        manger->removeTile(static_cast<CVexaTileLv*>(tile));
}

// Returns null for a type that has no manager, so test the result when the type can be anything.
// The map keeps ownership.
CSameTileManger* CVexaBoardLv::mangerOf(int type) const {
    const auto found = _tileManagers.find(type);
    return found == _tileManagers.end() ? nullptr : found->second.get();
}

// Large tiles come once for each of their cells.
void CVexaBoardLv::forEachTile(const std::function<void(Vec2 cell, CVexaTileLv* tile)>& visitor) const {
    // The list is taken once, before the first call, so the walk does not follow changes that the
    // visitor makes to the board.
    const PosInfo info = posInfo();
    for (size_t i = 0; i < info.entities.size(); ++i)
        visitor(info.entityCells[i], static_cast<CVexaTileLv*>(info.entities[i]));
}

void CVexaBoardLv::resetBoardTiles2Normal() {
    // Undoes the status that showClearing gives, but not the colour type it sets. A large tile is
    // simply set several times.
    forEachTile([](Vec2, CVexaTileLv* tile) { tile->chgStatus(eTileLvNormal); });
}
