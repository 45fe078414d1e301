#pragma once

#include <array>

#include "Classes/level/tiles/CVexaTileLv.h"

// A nest of four cells with up to four balls. Each line that is cleared through the nest sends one ball to
// the goal. The nest disappears with its last ball.
class CTileBirdNest : public CVexaTileLv {
public:
    // Makes a nest with a ball in each of these `places`, which count from 0 to 3.
    CTileBirdNest(CVexaBoardLv* board, const std::vector<engine::Vec2>& cells, int type,
                  const std::vector<int>& places);

    json11::Json serialize() const override;
    bool beatWhenErase(float delay) override;
    void tileShake(engine::Vec2 /*cell*/) override {}

private:
    void showBallCount(size_t count);

    engine::Node* _nestNode = nullptr;              // shows the nest; a child of this tile
    std::array<engine::Node*, 4> _ballPlaces = {};  // the ball in each place; null: none
};
