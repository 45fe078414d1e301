#pragma once
// Chooses a strategy by the strategy group, and by the player's first scores and days with the game.

#include <memory>
#include <span>
#include <string>

#include "Classes/dealing/BlockShapeDelegate.h"
#include "Classes/dealing/BlockShapeStrategyBase.h"

namespace SS {

// Local days since the player's first launch; 0 without a screen to ask.
int intervalDay2FirstLogin(BlockShapeDelegate* screen);

// Sub ids name a strategy within a group. The front-5 score is that of the player's first five games
// together.
struct StrategyFactory {
    int daysSinceFirstLaunch = 0;
    bool pastLevel5 = false;

    static StrategyFactory forPlayer(BlockShapeDelegate* screen);

    static std::unique_ptr<BlockShapeStrategyBase> createStrategy(int group, int subId);

    int calculateSubId(int group, int front5Score) const;

    // For groups 27 and 28, where chance has a say. A game under way keeps its sub id. Adds to the debug
    // text.
    int calculateSubIdWithPre(int group, int wave, int previousSubId, int front5Score,
                              std::string& debugText) const;

    static int calculateGroup11SubId(int front5Score);
    static int calculateGroup12SubId(int front5Score);

    // The base plus the score's band, or 0: for band 0, and for bands from 3 up unless the player is past
    // level 5 and has had the game for two days.
    int calculateGroupBase13SubId(int front5Score, std::span<const int> steps, int base) const;

    // The same without the conditions.
    static int calculateGroup9997SubId(int front5Score, int base);

    static int getScoreIndex(std::span<const int> steps, int score);  // how many steps the score has reached
};

}  // namespace SS
