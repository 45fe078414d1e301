#pragma once
// Strategies in which chance decides whether a deal fills the board, is a trap or helps the player (relief).

#include "Classes/dealing/strategies/BlockShapeStrategy.h"

namespace SS {

class DealStrategyHqm1 : public BlockShapeStrategy {
public:
    std::optional<ShapeSearch> calculateChukuai() override;
    std::optional<ShapeSearch> reliveChukuai() override;
    // After a failed search, returns the search for another deal. After a successful one, returns nothing.
    std::optional<ShapeSearch> chukuaiCallBack(RefreshShapeType kind, bool solvable) override;

protected:
    ShapeSearch dealBy(int weightOfA, int weightOfB, int weightOfM);

    Request a_status_chukuai();
    Request b_status_chukuai();
    Request m_status_chukuai();
};

// Like DealStrategyHqm1, but traps become more likely with each wave, up to a limit. On a chaotic board,
// deals that help the player are more likely. Chance decides in each game how early the traps begin.
class DealStrategyHqm2 : public DealStrategyHqm1 {
public:
    explicit DealStrategyHqm2(int trapRateCap = 30) : trapRateCap(trapRateCap) {}
    void onBeginGame() override;
    std::optional<ShapeSearch> calculateChukuai() override;

private:
    const int trapRateCap;
};

// Like DealStrategyHqm2, but once the board has been rough for five deals in a row, every deal helps the
// player. When the board is no longer rough, two more deals help the player.
class DealStrategyHqm3 : public DealStrategyHqm2 {
public:
    std::optional<ShapeSearch> calculateChukuai() override;

private:
    int chaosStreak = 0;  // number of deals in a row for which the board was rough
    int bBurstLeft = 0;   // how many of the next deals help the player, however the board looks
};

// Like DealStrategyHqm2, but traps come later in a game after a break from the app.
class DealStrategyHqm2_1 : public DealStrategyHqm2 {
public:
    void onBeginGame() override;
};

}  // namespace SS
