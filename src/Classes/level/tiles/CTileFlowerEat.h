#pragma once
// Eats a normal tile beside it, where another flower grows.

#include "Classes/level/tiles/CVexaTileLv.h"
#include "skeleton/SkeletonAnimation.h"

class CTileFlowerEat : public CVexaTileLv {
public:
    CTileFlowerEat(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    void eatAnim(engine::Vec2 cell);  // the tile there; there is one
    bool canDisappearWhenErase() override { return true; }
    void tileShake(engine::Vec2 cell) override;
    void on2dTileErase() override;
    void on3dTileErase() override { on2dTileErase(); }

private:
    void play(const std::string& animation);  // and sways after it

    spine::SkeletonAnimation* _flowerSpine = nullptr;  // a child
};
