#pragma once

#include "Classes/dealing/strategies/BlockShapeStrategy.h"

namespace SS {

// The base of strategies with easy deals at the start of a game and hard ones later. The hard deals come in
// loops of five to eight waves. Each loop has a few special deals. These strategies do not use the member
// `status`.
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

// A LoopStrategy whose loops usually have at most one trap or death deal each. A relive allows one more.
// Chance decides when the player gets shapes that complete three lines at once.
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

// Deals traps, death deals and shapes that complete three lines at once, but only a few of each in a loop.
// Traps get harder from loop to loop.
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
