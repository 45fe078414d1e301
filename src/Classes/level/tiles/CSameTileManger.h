#pragma once

#include <map>
#include <memory>
#include <vector>

#include "Classes/level/data/eEleTypeLv.h"

class CVexaBoardLv;
class CVexaTileLv;

// Lists all tiles of one element type on a board.
class CSameTileManger {
public:
    virtual ~CSameTileManger() = default;

    virtual void initWithBoard(CVexaBoardLv* board) = 0;  // empties the list, for a new board
    void init(int type, CVexaBoardLv* board);

    bool registerTile(CVexaTileLv* tile);  // adds a tile to the list; false: the tile is of another type
    bool removeTile(CVexaTileLv* tile);    // removes a tile from the list; false: the tile was not listed
    int getTileCnt() const { return static_cast<int>(_tiles.size()); }
    const std::vector<CVexaTileLv*>& getTiles() const { return _tiles; }

protected:
    CVexaBoardLv* _board = nullptr;
    int _type = 0;
    std::vector<CVexaTileLv*> _tiles;
};

template <eEleTypeLv Type>
class TileMangerOf : public CSameTileManger {
public:
    static constexpr eEleTypeLv type = Type;
    void initWithBoard(CVexaBoardLv* board) override { init(Type, board); }
};

using CTileBasicManger = TileMangerOf<eEleNormal>;
using CTileMagnetManger = TileMangerOf<eEleMagnet>;
using CTileBallManger = TileMangerOf<eEleBall>;
using CTileCannonManger = TileMangerOf<eEleCannon>;
using CTileBallBoxManger = TileMangerOf<eEleBallBox>;
using CTileStarManger = TileMangerOf<eEleStar>;
using CTileBombManger = TileMangerOf<eEleTimerBomb>;
using TileRedGem2Manger = TileMangerOf<eEleRedGem2>;
using TileGreenGem2Manger = TileMangerOf<eEleGreenGem2>;
using TilePinkGem2Manger = TileMangerOf<eElePinkGem2>;
using TileYellowGem2Manger = TileMangerOf<eEleYellowGem2>;
using TileBlueGem2Manger = TileMangerOf<eEleBlueGem2>;
using CTileSpecialBlockManger = TileMangerOf<eEleSpecialBlock>;

class CTileColorChangeManger : public TileMangerOf<eEleColorChange> {
public:
    // Empties the list, and makes the animations that tiles of changing colour play on the board and on
    // shapes.
    void initWithBoard(CVexaBoardLv* board) override;
};

class CTileFlowerEatManger : public TileMangerOf<eEleFlowerEat> {
public:
    void initWithBoard(CVexaBoardLv* board) override;
    void checkEatTile();  // lets one flower eat a tile beside it, if any can

    // 1: flowers may eat in this turn. 0: they may not, because a flower was cleared.
    int getCanEat() const { return canEat; }
    void setCanEat(int can) { canEat = can; }

private:
    int canEat = 1;
};

// For each element type, the list of its tiles.
using TileMangers = std::map<int, std::unique_ptr<CSameTileManger>>;

TileMangers createTileMangers(CVexaBoardLv* board);  // makes the lists of a new board
