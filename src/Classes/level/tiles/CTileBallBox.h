#pragma once

#include "Classes/level/tiles/CVexaTileLv.h"
#include "skeleton/SkeletonAnimation.h"

// A box with a pearl. It opens in one turn and closes in the next. Cleared lines collect the pearl only while
// the box is open.
class CTileBallBox : public CVexaTileLv {
public:
    CTileBallBox(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type, int state);

    void switchStatus();
    bool beatWhenErase(float delay) override;
    void tileShake(engine::Vec2 cell) override;
    int getPhase() const override { return _boxState; }
    void setPhase(int state) override;

private:
    void play(const std::string& animation);  // plays this animation once, then lets the box rest
    void givePearl(float delay);

    spine::SkeletonAnimation* _boxSpine = nullptr;  // shows the box; a child of this tile
    int _boxState = 1;                              // 1: open, 2: closed
};
