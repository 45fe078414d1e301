#pragma once
// For the level mode: deals by the level's progress towards its goals and by how often it was replayed.

#include <deque>
#include <string>

#include "Classes/dealing/strategies/BlockShapeStrategy.h"

namespace SS {

// The values that differ from band to band of players.
struct LevelRules;

// A level has three stages. The first deals by chance and chaos, the second by a plan of steps, one of which
// is a trap, and the last brings relief.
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

    // The next deal, altogether and by stage.
    Request chukuai();
    Request chukuai0();
    Request chukuai1();

    // A step with a trap, the same without, and one of relief.
    Request a_chukuai();
    Request a_chukuai_wu_xianjing();
    Request b_chukuai();

    // What they deal when there is no high hit.
    Request a_chukuai_after_xianjing() const;
    Request b_chukuai_after_gaoshuang() const;

    bool mayHitHigh() const;
    Request highHit() const;

    const LevelRules* rules;
    std::deque<std::string> stepPlan;  // what is left of it
    int stage = 0;
    int mobanId = 0;  // of the latest deal; 0 before the first
    int retryCount = 0;
    float trapLevel = 1;  // below 1 a trap is left out
};

}  // namespace SS
