#pragma once

// What the player gets for watching a video. The game offers only the reward that `g_rewardType` names.
enum eRewardType : int {
    eRewardRefresh = 2,        // new shapes
    eRewardRefreshAlways = 3,  // new shapes for a video, offered from the start of a game
    eRewardRelive = 4,         // a lost game goes on after a video, offered before the game-over page
    eRewardReliveOver = 5,     // a lost game goes on after a video, offered on the game-over page
    eRewardGiftCoin = 6,       // coins
    eRewardWillDie = 7,        // new shapes for a video, once in a game; offered after a placement
    eRewardWillDieAlways = 8,  // new shapes for a video, any number of times; offered after a placement
    eRewardRefreshSmall = 9,   // new small shapes for a video, offered from the start of a game
    eRewardNone = 10,          // no reward; instead, no pattern comes twice in a deal
};

inline int g_rewardType = eRewardRelive;
