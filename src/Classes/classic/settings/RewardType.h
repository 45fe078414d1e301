#pragma once
// What the player gets for watching a video. The game offers only the reward that `g_rewardType` names.
enum eRewardType : int {
    eRewardRefresh = 2,        // new shapes
    eRewardRefreshAlways = 3,  // new shapes; the video is offered from the start of a game
    eRewardRelive = 4,         // a game that is over goes on; the video is offered before the game-over page
    eRewardReliveOver = 5,     // a game that is over goes on; the video is offered on the game-over page
    eRewardGiftCoin = 6,       // coins
    eRewardWillDie = 7,        // new shapes, once in a game; the video is offered after a placement
    eRewardWillDieAlways = 8,  // new shapes, any number of times; the video is offered after a placement
    eRewardRefreshSmall = 9,   // new small shapes; the video is offered from the start of a game
    eRewardNone = 10,          // no reward; instead, no pattern comes twice in a deal
};

inline int g_rewardType = eRewardRelive;
