#pragma once

#include "Classes/dealing/strategies/BlockShapeStrategyOrigin.h"

namespace SS {

// A strategy that begins a game with 15 deals like the easy ones of BlockShapeStrategyC3. After them it
// chooses shapes at random from a pool, which grows with the score.
class BlockShapeStrategyOriginWithC3W : public BlockShapeStrategyOrigin {
public:
    BlockShapeStrategyOriginWithC3W() : BlockShapeStrategyOrigin(12) {}

    void onBeginGame() override;
    std::optional<ShapeSearch> calculateChukuai() override;
    std::optional<ShapeSearch> reliveChukuai() override;
    void updateBySaveData() override;
    void saveData() override;

protected:
    int levelledScore() const override;
    std::string stateText(RefreshShapeType kind, bool solvable) const override;

private:
    static constexpr int c3wWaves = 15;

    bool isOpening() const;
    ShapeSearch c3w_chukuai();
    // Returns a search among the shapes of the pool or, with `smallOnly`, among its small shapes.
    ShapeSearch dealFromPool(bool smallOnly);

    // The score at the end of the easy deals with which each game starts. Only the points above this score
    // count for the game's level.
    int c3wEndScore = 0;
};

}  // namespace SS
