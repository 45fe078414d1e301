#pragma once
// Chooses a strategy by the strategy group, and by the player's first scores and days with the game.

#include <memory>
#include <span>
#include <string>

#include "Classes/dealing/BlockShapeDelegate.h"
#include "Classes/dealing/BlockShapeStrategyBase.h"

namespace SS {

// Returns the days since the player's first launch, by the local calendar; 0 without a screen to ask.
// Negative when the first launch was dated by a wrong clock.
int intervalDay2FirstLogin(BlockShapeDelegate* screen);

// Chooses strategies. A sub id names a strategy within a strategy group. `front5Score` is the sum of the
// scores of the player's first five games.
struct StrategyFactory {
    int daysSinceFirstLaunch = 0;
    bool pastLevel5 = false;

    static StrategyFactory forPlayer(BlockShapeDelegate* screen);

    static std::unique_ptr<BlockShapeStrategyBase> createStrategy(int group, int subId);

    int calculateSubId(int group, int front5Score) const;

    // Returns the sub id for groups 27 and 28, which chance helps to decide. A game under way keeps its sub
    // id. Adds the draw to the debug text.
    int calculateSubIdWithPre(int group, int wave, int previousSubId, int front5Score,
                              std::string& debugText) const;

    static int calculateGroup11SubId(int front5Score);
    static int calculateGroup12SubId(int front5Score);

    // Returns the base plus the number of steps that the score has reached, or 0 when it has reached none.
    // From three steps on it also returns 0 for players who are new: not past level 5, or with the game for
    // less than two days.
    int calculateGroupBase13SubId(int front5Score, std::span<const int> steps, int base) const;

    // Like calculateGroupBase13SubId with the steps of group 13, but also for new players.
    static int calculateGroup9997SubId(int front5Score, int base);

    // Returns how many steps the score has reached.
    static int getScoreIndex(std::span<const int> steps, int score);
};

}  // namespace SS
