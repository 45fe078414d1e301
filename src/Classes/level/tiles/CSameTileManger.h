#pragma once
// The registered tiles of one element type on the present board.

#include <vector>

#include "Classes/level/data/eEleTypeLv.h"

class CVexaBoardLv;
class CVexaTileLv;

class CSameTileManger {
public:
    virtual ~CSameTileManger() = default;

    virtual void initWithBoard(CVexaBoardLv* board) = 0;  // begins anew
    void init(int type, CVexaBoardLv* board);

    bool registerTile(CVexaTileLv* tile);  // false for a tile of another type
    bool removeTile(CVexaTileLv* tile);    // false when it is not registered
    int getType() const { return _type; }
    int getTileCnt() const { return static_cast<int>(_tiles.size()); }
    const std::vector<CVexaTileLv*>& getTiles() const { return _tiles; }  // in the order of their coming

protected:
    CVexaBoardLv* _board = nullptr;
    int _type = 0;
    std::vector<CVexaTileLv*> _tiles;
};

// There is one of each class, which serves all boards in turn.
template <class Self, eEleTypeLv Type>
class TileMangerOf : public CSameTileManger {
public:
    static Self* instance() {
        static Self manger;
        return &manger;
    }
    void initWithBoard(CVexaBoardLv* board) override { init(Type, board); }
};

class CTileBasicManger : public TileMangerOf<CTileBasicManger, eEleNormal> {};
class CTileMagnetManger : public TileMangerOf<CTileMagnetManger, eEleMagnet> {};
class CTileBallManger : public TileMangerOf<CTileBallManger, eEleBall> {};
class CTileCannonManger : public TileMangerOf<CTileCannonManger, eEleCannon> {};
class CTileBallBoxManger : public TileMangerOf<CTileBallBoxManger, eEleBallBox> {};
class CTileStarManger : public TileMangerOf<CTileStarManger, eEleStar> {};
class CTileBombManger : public TileMangerOf<CTileBombManger, eEleTimerBomb> {};
class TileRedGem2Manger : public TileMangerOf<TileRedGem2Manger, eEleRedGem2> {};
class TileGreenGem2Manger : public TileMangerOf<TileGreenGem2Manger, eEleGreenGem2> {};
class TilePinkGem2Manger : public TileMangerOf<TilePinkGem2Manger, eElePinkGem2> {};
class TileYellowGem2Manger : public TileMangerOf<TileYellowGem2Manger, eEleYellowGem2> {};
class TileBlueGem2Manger : public TileMangerOf<TileBlueGem2Manger, eEleBlueGem2> {};
class CTileSpecialBlockManger : public TileMangerOf<CTileSpecialBlockManger, eEleSpecialBlock> {};

class CTileColorChangeManger : public TileMangerOf<CTileColorChangeManger, eEleColorChange> {
public:
    // Makes the animations that such tiles play on the board and on shapes.
    void initWithBoard(CVexaBoardLv* board) override;
};

class CTileFlowerEatManger : public TileMangerOf<CTileFlowerEatManger, eEleFlowerEat> {
public:
    void initWithBoard(CVexaBoardLv* board) override;
    void checkEatTile();  // one flower at most eats a neighbour

    // Not in a turn in which a flower was cleared.
    int getCanEat() const { return canEat; }
    void setCanEat(int can) { canEat = can; }

private:
    int canEat = 1;
};
