#pragma once
// For the level mode: deals by the level's progress towards its goals and by how often it was replayed.

#include <deque>
#include <string>

#include "Classes/dealing/strategies/BlockShapeStrategy.h"

namespace SS {

// The settings of DealStrategy9997 for one band of players.
struct LevelRules;

// Deals in three stages of a level: the first by chance and the chaos degree, the second by a plan of steps,
// which may hold a trap, and the last with relief.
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

    // Return the next deal: for any stage, for the first, and for the second.
    Request chukuai();
    Request chukuai0();
    Request chukuai1();

    // Return the deal for a step that tries a trap, for one that fills the board, and for one of relief.
    Request a_chukuai();
    Request a_chukuai_wu_xianjing();
    Request b_chukuai();

    // Return the usual deal to fill the board, and the usual relief, for when no GaoShuang deal takes their
    // place.
    Request a_chukuai_after_xianjing() const;
    Request b_chukuai_after_gaoshuang() const;

    bool mayHitHigh() const;
    Request highHit() const;

    const LevelRules* rules;
    std::deque<std::string> stepPlan;  // the steps that are still to come
    int stage = 0;
    int mobanId = 0;  // template of the latest deal; 0 before the first
    int retryCount = 0;
    float trapLevel = 1;  // how hard the next trap is; below 1 it is left out
};

}  // namespace SS
