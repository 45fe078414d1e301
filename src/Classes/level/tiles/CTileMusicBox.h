#pragma once

#include "Classes/level/tiles/CVexaTileLv.h"
#include "skeleton/SkeletonAnimation.h"

// A music box of four cells, which stays on the board. Each line that is cleared through it sends a note to
// the goal.
class CTileMusicBox : public CVexaTileLv {
public:
    CTileMusicBox(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    bool beatWhenErase(float delay) override;
    void tileShake(engine::Vec2 cell) override;

private:
    void play(const std::string& animation);  // plays this animation once, then lets the box hum
    void sendNote(engine::Node* holder);

    engine::Vec2 _anchorCell;                       // the lower left cell of the box
    spine::SkeletonAnimation* _boxSpine = nullptr;  // shows the box; a child of this tile
};
