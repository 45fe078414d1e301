#pragma once

#include "Classes/level/tiles/CVexaTileLv.h"

// A dice. When a line is cleared through it, it gives its points to the goal and leaps to another cell, or
// disappears if the goal is reached.
class CTileDice : public CVexaTileLv {
public:
    // Makes a dice with a random face.
    CTileDice(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    void randomADice();
    int getPhase() const override { return _diceFace; }
    void setPhase(int face) override;
    void moveTo(engine::Vec2 cell, int steps, const std::function<void()>& done) override;
    bool beatWhenErase(float delay) override;
    float getTileScale() override { return 0.5f; }
    // Shows how the dice disappears. Only the dice that completes the goal does so: any other leaps to a new
    // cell.
    void on2dTileErase() override;
    // Whether the dice is about to leap. Its new cell is not known yet.
    bool isLeaving() const { return _points > 0; }

private:
    void leave(engine::Action* action);
    void leap();
    void land();

    int _diceFace = 1;
    int _points = 0;         // points of the dice that the goal does not show yet
    bool _isFlying = false;  // whether the dice is about to leap, or in the air
};
