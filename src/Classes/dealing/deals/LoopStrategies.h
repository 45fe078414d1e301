#pragma once
// Easy deals at the start of a game, then hard ones in loops of five to eight waves, each with a few special
// deals. These strategies have no use for the status.

#include "Classes/dealing/strategies/BlockShapeStrategy.h"

namespace SS {

class LoopStrategy : public BlockShapeStrategy {
public:
    std::optional<ShapeSearch> calculateChukuai() override;
    std::optional<ShapeSearch> chukuaiCallBack(RefreshShapeType kind, bool solvable) override;

protected:
    virtual void updateProbability() = 0;
    virtual Request easy_chukuai() = 0;
    virtual Request hard_chukuai() = 0;
    virtual void beginLoop() = 0;
    virtual void spendBudget(RefreshShapeType kind, bool solvable) = 0;
    virtual Request afterFailure() const = 0;
};

// One trap or death deal a loop; high hits whenever chance allows them.
class BlockShapeStrategyA : public LoopStrategy {
public:
    std::optional<ShapeSearch> reliveChukuai() override;

protected:
    void updateProbability() override;
    Request easy_chukuai() override;
    Request hard_chukuai() override;
    void beginLoop() override;
    void spendBudget(RefreshShapeType kind, bool solvable) override;
    Request afterFailure() const override;
};

// A budget for each kind of special deal, and traps that get harder from loop to loop.
class BlockShapeStrategyB : public LoopStrategy {
public:
    std::optional<ShapeSearch> reliveChukuai() override;

protected:
    void updateProbability() override;
    Request easy_chukuai() override;
    Request hard_chukuai() override;
    void beginLoop() override;
    void spendBudget(RefreshShapeType kind, bool solvable) override;
    Request afterFailure() const override;
};

}  // namespace SS
