#pragma once
// Stays on the board and gives a goal's item for each line that is cleared through it.

#include "Classes/level/tiles/CTileBasic.h"

class CTileMail : public CTileBasic {
public:
    CTileMail(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type);

    bool beatWhenErase(float delay) override;
    bool canDisappearWhenErase() override { return false; }
    void tileShake(engine::Vec2 /*cell*/) override {}

private:
    void showState(const std::string& state);

    engine::Node* _collectorNode = nullptr;  // a child of this node
};
