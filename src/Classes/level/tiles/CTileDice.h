#pragma once
// Gives its points to the goal when a line is cleared through it, and jumps to another cell.

#include "Classes/level/tiles/CVexaTileLv.h"

class CTileDice : public CVexaTileLv {
public:
    // Comes with a face, and its picture at its scale.
    CTileDice(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    void randomADice();
    int getPhase() const override { return _diceFace; }
    void setPhase(int face) override;
    void moveTo(engine::Vec2 cell, int steps, const std::function<void()>& done) override;
    bool beatWhenErase(float delay) override;
    float getTileScale() override { return 0.5f; }
    void on2dTileErase() override;  // of the one that completes the goal
    bool isLeaving() const { return _points > 0; }  // it will leap, nobody knows yet where to

private:
    void leave(engine::Action* action);
    void leap();
    void land();

    int _diceFace = 1;
    int _points = 0;         // that the goal's display has still to count
    bool _isFlying = false;  // it is about to leap, or in the air
};
