#pragma once
// The tiles that placed shapes leave on the board.

#include "Classes/level/tiles/CVexaTileLv.h"

class CTileBasic : public CVexaTileLv {
public:
    CTileBasic(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    bool canDisappearWhenErase() override;
    void playDieAni(float seconds) override;
    void on2dTileErase() override;
};
