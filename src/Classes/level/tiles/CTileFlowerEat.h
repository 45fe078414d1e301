#pragma once

#include "Classes/level/tiles/CVexaTileLv.h"
#include "skeleton/SkeletonAnimation.h"

// A flower. It can eat a normal or coloured tile beside it. A new flower then grows in that cell.
class CTileFlowerEat : public CVexaTileLv {
public:
    CTileFlowerEat(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    // Shows the flower in full at once. Without this call, a new flower grows from nothing.
    void showGrown();
    // Eats the tile in this cell, where a new flower then grows. The cell must hold a tile.
    void eatAnim(engine::Vec2 cell);
    bool canDisappearWhenErase() override { return true; }
    void tileShake(engine::Vec2 cell) override;
    void on2dTileErase() override;
    void on3dTileErase() override { on2dTileErase(); }

private:
    void play(const std::string& animation);  // plays this animation once, while the flower sways

    spine::SkeletonAnimation* _flowerSpine = nullptr;  // shows the flower; a child of this tile
};
