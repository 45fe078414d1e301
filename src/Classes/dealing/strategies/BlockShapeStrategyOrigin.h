#pragma once
// Deals from a pool of shapes that grows with the score.

#include <string>

#include "Classes/dealing/BlockShapeStrategyBase.h"

namespace SS {

class BlockShapeStrategyOrigin : public BlockShapeStrategyBase {
public:
    BlockShapeStrategyOrigin() : BlockShapeStrategyOrigin(8) {}

    void onBeginGame() override;
    std::optional<ShapeSearch> calculateChukuai() override;
    std::optional<ShapeSearch> reliveChukuai() override;
    std::optional<ShapeSearch> chukuaiCallBack(RefreshShapeType kind, bool solvable) override;
    void updateBySaveData() override {}
    void saveData() override {}

    static int getLevelScore(int level);    // the score above which the level begins, as in a classic game
    static int getLvlFromScore(int score);  // the lowest level whose `getLevelScore` is above this score

protected:
    explicit BlockShapeStrategyOrigin(int baseSpecies) : baseSpecies(baseSpecies) {}

    void resetLvl();
    void updateLvl();  // raises the level with the score, but never lowers it
    ShapesGroup genShapeGroup(bool smallOnly) const;

    virtual int levelledScore() const;  // the part of the score that counts for the level
    virtual std::string stateText(RefreshShapeType kind, bool solvable) const;

    int lvl = 0;
    int nextLvlScore = 0;
    int species = 0;  // how many shapes are in the pool

private:
    void updateLvlSpecies();

    const int baseSpecies;  // shapes in the pool at level 0
};

}  // namespace SS
