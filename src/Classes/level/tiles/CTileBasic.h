#pragma once
// The tiles that placed shapes leave on the board.

#include "Classes/level/tiles/CVexaTileLv.h"

class CTileBasic : public CVexaTileLv {
public:
    CTileBasic(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    bool canDisappearWhenErase() override;
    void playDieAni(float seconds) override;
    void on2dTileErase() override;

protected:
    // The nodes that show a tile: its sprite, and what lies on it. blowUp and burst show how they disappear,
    // each in one theme.
    using Parts = std::vector<engine::Node*>;
    bool hasTecSkin() const;
    // Returns `own`, or the colour of the shape that clears the tile.
    int shownColor(int own) const;
    void blowUp(const Parts& parts, int color);
    void burst(const Parts& parts, int color, const std::function<void()>& begins);

private:
    void playBurst(engine::Vec2 place, int color);
};
