#pragma once
// Four cells that stay, and send a note to the goal for each line that is cleared through them.

#include "Classes/level/tiles/CVexaTileLv.h"
#include "skeleton/SkeletonAnimation.h"

class CTileMusicBox : public CVexaTileLv {
public:
    CTileMusicBox(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    bool beatWhenErase(float delay) override;
    void tileShake(engine::Vec2 cell) override;

private:
    void play(const std::string& animation);  // plays the animation, then hums
    void sendNote(engine::Node* holder);

    engine::Vec2 _anchorCell;                       // the lower left of its cells
    spine::SkeletonAnimation* _boxSpine = nullptr;  // a child of this node
};
