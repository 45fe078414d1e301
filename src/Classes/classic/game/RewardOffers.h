#pragma once
// What a watched advertisement pays for. The build's reward type chooses one offer.

#include <string>

struct RewardOffer {
    std::string page;        // the ad page whose rules hold for the offer
    int limit = 0;           // how many videos may be watched in a game
    std::string buttonFile;  // the scene file of its button; empty: it has no button
};

// Returns the offer for a reward type. That of an unknown type is empty.
const RewardOffer& getRewardOffer(int rewardType);
