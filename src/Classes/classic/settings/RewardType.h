#pragma once
// What a watched advertisement pays for. The build fixes it, only tests change it.
enum eRewardType : int {
    eRewardRefresh = 2,        // new shapes
    eRewardRefreshAlways = 3,  // new shapes, offered from the start of a game
    eRewardRelive = 4,         // a game that is over goes on; offered before the game-over page
    eRewardReliveOver = 5,     // the same, on that page
    eRewardGiftCoin = 6,       // coins
    eRewardWillDie = 7,        // new shapes when the dealt ones cannot all be placed
    eRewardWillDieAlways = 8,  // the same, as often as one likes
    eRewardRefreshSmall = 9,   // small shapes
    eRewardNone = 10,          // nothing; all shapes of a deal differ
};

inline int g_rewardType = eRewardRelive;
