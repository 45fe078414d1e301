#pragma once

#include "Classes/level/tiles/CTileBasic.h"

// A tile that stays on the board. Each line that is cleared through it brings one item for the goal, until
// the goal is reached.
class CTileMail : public CTileBasic {
public:
    CTileMail(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    bool beatWhenErase(float delay) override;
    bool canDisappearWhenErase() override { return false; }
    void tileShake(engine::Vec2 /*cell*/) override {}

private:
    void showState(const std::string& state);

    engine::Node* _collectorNode = nullptr;  // shows the device that collects energy; a child of this tile
};
