#pragma once

#include <string>

// What players get for watching an advertisement. `g_rewardType` names the offer that holds.
struct RewardOffer {
    std::string page;        // name of the ad page that shows the offer's videos
    int limit = 0;           // how many videos may be watched in a game
    std::string buttonFile;  // the scene file of the offer's button; empty: no button
};

// Returns the offer for a reward type, or an empty offer for an unknown type.
const RewardOffer& getRewardOffer(int rewardType);
