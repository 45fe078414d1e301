#pragma once

#include <deque>
#include <string>

#include "Classes/dealing/strategies/BlockShapeStrategy.h"

namespace SS {

// The settings of DealStrategy9997 for one band of players.
struct LevelRules;

// A strategy for the level mode. What it deals depends on how far the level's goals are reached and on how
// often the level was replayed. In the first of three stages, chance and the chaos degree decide. The second
// stage follows a plan of steps, which may hold a trap. In the third stage, all deals help the player.
class DealStrategy9997 : public BlockShapeStrategy {
public:
    DealStrategy9997();

    void onBeginGame() override;
    std::optional<ShapeSearch> calculateChukuai() override;
    std::optional<ShapeSearch> reliveChukuai() override;
    std::optional<ShapeSearch> chukuaiCallBack(RefreshShapeType kind, bool solvable) override;
    void updateBySaveData() override;
    void saveData() override;

private:
    void calculateProgress();

    Request chukuai();   // asks for the next deal
    Request chukuai0();  // asks for the next deal of the first stage
    Request chukuai1();  // asks for the next deal of the second stage

    Request a_chukuai();  // asks for a deal that may be a trap
    // Asks for a deal that is never a trap: shapes that fill the board, or sometimes shapes that complete
    // three lines at once.
    Request a_chukuai_wu_xianjing();
    Request b_chukuai();  // asks for a deal that helps the player, sometimes by three lines at once

    Request a_chukuai_after_xianjing() const;   // asks for the usual deal that fills the board
    Request b_chukuai_after_gaoshuang() const;  // asks for the usual deal that helps the player

    bool mayHitHigh() const;
    Request highHit() const;  // asks for shapes that complete three lines at once

    const LevelRules* rules;
    std::deque<std::string> stepPlan;  // steps of the plan that are still to be dealt
    int stage = 0;
    int mobanId = 0;  // the template that belongs to the stage of the latest deal; 0 before the first deal
    int retryCount = 0;
    float trapLevel = 1;  // how hard the next trap is; below 1 the trap is left out
};

}  // namespace SS
