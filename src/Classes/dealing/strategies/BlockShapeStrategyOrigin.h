#pragma once

#include <string>

#include "Classes/dealing/BlockShapeStrategyBase.h"

namespace SS {

// A strategy that chooses shapes at random from a pool. The higher the score, the more shapes are in the
// pool.
class BlockShapeStrategyOrigin : public BlockShapeStrategyBase {
public:
    BlockShapeStrategyOrigin() : BlockShapeStrategyOrigin(8) {}

    void onBeginGame() override;
    std::optional<ShapeSearch> calculateChukuai() override;
    std::optional<ShapeSearch> reliveChukuai() override;
    std::optional<ShapeSearch> chukuaiCallBack(RefreshShapeType kind, bool solvable) override;
    void updateBySaveData() override {}
    void saveData() override {}

    static int getLevelScore(int level);  // returns the score above which a game reaches the level
    // returns the lowest level whose `getLevelScore` is above this score
    static int getLvlFromScore(int score);

protected:
    explicit BlockShapeStrategyOrigin(int baseSpecies) : baseSpecies(baseSpecies) {}

    void resetLvl();
    void updateLvl();  // raises the game's level if the score is high enough for a higher level
    ShapesGroup genShapeGroup(bool smallOnly) const;

    virtual int levelledScore() const;  // returns the part of the score that counts for the level
    virtual std::string stateText(RefreshShapeType kind, bool solvable) const;

    int lvl = 0;
    int nextLvlScore = 0;
    int species = 0;  // number of shapes in the pool

private:
    void updateLvlSpecies();

    const int baseSpecies;  // number of shapes in the pool at level 0
};

}  // namespace SS
