#pragma once

#include <memory>
#include <span>
#include <string>

#include "Classes/dealing/BlockShapeDelegate.h"
#include "Classes/dealing/BlockShapeStrategyBase.h"

namespace SS {

// Returns the days since the player's first launch, by the local calendar, or 0 when `screen` is null. The
// result is negative if the clock was wrong at the first launch.
int intervalDay2FirstLogin(BlockShapeDelegate* screen);

// Chooses a strategy by the strategy group, the scores of the player's first games and the days since the
// first launch. A sub id is the number of a strategy within its strategy group. `front5Score` is the total
// score of the player's first five games.
struct StrategyFactory {
    int daysSinceFirstLaunch = 0;
    bool pastLevel5 = false;

    static StrategyFactory forPlayer(BlockShapeDelegate* screen);

    static std::unique_ptr<BlockShapeStrategyBase> createStrategy(int group, int subId);

    int calculateSubId(int group, int front5Score) const;

    // Returns the sub id for strategy groups 27 and 28. For a new game the sub id is chosen at random, and
    // the details are added to `debugText`. A game that has already begun keeps `previousSubId`. Returns 0
    // for other groups, if the score has reached no step, and for some new players.
    int calculateSubIdWithPre(int group, int wave, int previousSubId, int front5Score,
                              std::string& debugText) const;

    static int calculateGroup11SubId(int front5Score);
    static int calculateGroup12SubId(int front5Score);

    // Returns `base` plus the number of steps that the score has reached. Returns 0 if the score has reached
    // no step, or if a new player has reached three or more. Players are new for the first two days, and
    // until they are past level 5.
    int calculateGroupBase13SubId(int front5Score, std::span<const int> steps, int base) const;

    // Returns `base` plus the number of steps in `group13Steps` that the score has reached, or 0 when it has
    // reached none. New players are treated like all others.
    static int calculateGroup9997SubId(int front5Score, int base);

    // Returns how many steps the score has reached.
    static int getScoreIndex(std::span<const int> steps, int score);
};

}  // namespace SS
