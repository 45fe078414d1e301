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
    // The end of a tile as the theme has it, in two variants. Its parts are the sprite and what lies on it.
    using Parts = std::vector<engine::Node*>;
    bool hasTecSkin() const;
    int shownColor(int own) const;  // while its line lights up, that of the shape
    void blowUp(const Parts& parts, int color);
    void burst(const Parts& parts, int color, const std::function<void()>& begins);

private:
    void playBurst(engine::Vec2 place, int color);
};
