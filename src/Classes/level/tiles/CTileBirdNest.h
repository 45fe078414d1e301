#pragma once
// Four cells with up to four balls. Each cleared line sends one to the goal; with the last one the nest goes.

#include <array>

#include "Classes/level/tiles/CVexaTileLv.h"

class CTileBirdNest : public CVexaTileLv {
public:
    // `places` lists the places that hold a ball, from 0 to 3.
    CTileBirdNest(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type,
                  const std::vector<int>& places);

    json11::Json serialize() const override;
    bool beatWhenErase(float delay) override;
    void tileShake(engine::Vec2 /*cell*/) override {}

private:
    void showBallCount(size_t count);

    engine::Node* _nestNode = nullptr;              // a child of this node
    std::array<engine::Node*, 4> _ballPlaces = {};  // the ball in each place; null: none
};
