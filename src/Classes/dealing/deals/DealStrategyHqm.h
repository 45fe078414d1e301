#pragma once
// Each deal draws by weight whether it fills the board, traps or relieves.

#include "Classes/dealing/strategies/BlockShapeStrategy.h"

namespace SS {

class DealStrategyHqm1 : public BlockShapeStrategy {
public:
    std::optional<ShapeSearch> calculateChukuai() override;
    std::optional<ShapeSearch> reliveChukuai() override;
    std::optional<ShapeSearch> chukuaiCallBack(RefreshShapeType kind,
                                               bool solvable) override;  // draws anew after a failure

protected:
    ShapeSearch dealBy(int weightOfA, int weightOfB, int weightOfM);

    Request a_status_chukuai();
    Request b_status_chukuai();
    Request m_status_chukuai();
};

// Traps get likelier with the wave. When that begins differs from game to game.
class DealStrategyHqm2 : public DealStrategyHqm1 {
public:
    explicit DealStrategyHqm2(int trapRateCap = 30) : trapRateCap(trapRateCap) {}
    void onBeginGame() override;
    std::optional<ShapeSearch> calculateChukuai() override;

private:
    const int trapRateCap;
};

// Relieves for three deals when the board has been rough for long.
class DealStrategyHqm3 : public DealStrategyHqm2 {
public:
    std::optional<ShapeSearch> calculateChukuai() override;

private:
    int chaosStreak = 0;  // deals on rough boards in a row
    int bBurstLeft = 0;
};

// A lucky player meets traps later.
class DealStrategyHqm2_1 : public DealStrategyHqm2 {
public:
    void onBeginGame() override;
};

}  // namespace SS
