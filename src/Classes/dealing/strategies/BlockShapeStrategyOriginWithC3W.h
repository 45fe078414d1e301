#pragma once
// The first waves are dealt like the easy deals of BlockShapeStrategyC3, the others from a growing pool.

#include "Classes/dealing/strategies/BlockShapeStrategyOrigin.h"

namespace SS {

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
    // Deals from the growing pool. The first such deal of a game may also follow a relive.
    ShapeSearch dealFromPool(bool smallOnly);

    int c3wEndScore = 0;  // score at the first deal from the pool; levels count from there
};

}  // namespace SS
