#pragma once

#include "Classes/level/tiles/CVexaTileLv.h"
#include "skeleton/SkeletonAnimation.h"

class CTileBall;

// A cannon. For each line that is cleared through it, it shoots a ball onto a free cell, until the board has
// all balls that the goal still needs.
class CTileCannon : public CVexaTileLv {
public:
    CTileCannon(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    void change2Close();
    bool beatWhenErase(float delay) override;
    void tileShake(engine::Vec2 cell) override;
    int getPhase() const override { return _cannonState; }
    void setPhase(int state) override;

private:
    void play(const std::string& animation);  // plays this animation once, then lets the cannon rest
    void showShot(const std::string& animation);
    void shoot(CTileBall* ball, float delay, bool toTheRight);

    int _cannonState = 1;                              // 1: open, 2: closed for good
    spine::SkeletonAnimation* _cannonSpine = nullptr;  // shows the cannon; a child of this tile
};
