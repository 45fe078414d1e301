#pragma once
// The ball, and the five gems on their coloured tiles. A cleared ball or gem flies to its goal.

#include "Classes/level/tiles/CTileBasic.h"

class CTileBall : public CTileBasic {
public:
    CTileBall(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int value, int imageType);

    // A cannon calls these three functions: when it loads the ball, when it shoots the ball, and when the
    // ball has landed. They do nothing yet.
    void playInitAniFromCannon() {}
    void playLaunchAniFromCannon(bool /*toTheRight*/) {}
    void playArriveAniFromCannon() {}

    void on2dTileErase() override;
    void on3dTileErase() override { on2dTileErase(); }

private:
    void flyToGoal();

    int _color;                            // the colour of the tile's effects
    engine::Node* _collectNode = nullptr;  // the picture of the ball or gem; a child of this tile
};

// A gem, which lies on a tile of its colour.
template <eEleTypeLv ImageType>
class TileGem2 : public CTileBall {
public:
    TileGem2(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int value)
        : CTileBall(board, cells, value, ImageType) {}
};
using TileRedGem2 = TileGem2<eEleColor1>;
using TileGreenGem2 = TileGem2<eEleColor4>;
using TilePinkGem2 = TileGem2<eEleColor6>;
using TileYellowGem2 = TileGem2<eEleColor3>;
using TileBlueGem2 = TileGem2<eEleColor5>;
