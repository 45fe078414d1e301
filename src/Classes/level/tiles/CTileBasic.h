#pragma once

#include "Classes/level/tiles/CVexaTileLv.h"

// Plain tiles, such as those that placed shapes leave on the board. Also the base of many special tiles.
class CTileBasic : public CVexaTileLv {
public:
    CTileBasic(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    bool canDisappearWhenErase() override;
    void playDieAni(float seconds) override;
    void on2dTileErase() override;

protected:
    // The nodes that show a tile: its sprite, and what lies on the tile. They disappear by `blowUp` in the
    // technical theme, and by `burst` in the gem theme.
    using Parts = std::vector<engine::Node*>;
    bool hasTecSkin() const;
    // For a normal tile that a shape clears, returns the colour of the shape; otherwise returns `own`.
    int shownColor(int own) const;
    void blowUp(const Parts& parts, int color);
    void burst(const Parts& parts, int color, const std::function<void()>& begins);

private:
    void playBurst(engine::Vec2 place, int color);
};
