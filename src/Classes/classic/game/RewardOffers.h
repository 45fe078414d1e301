#pragma once
// What a watched advertisement pays for. The build's reward type chooses one offer.

#include <string>

struct RewardOffer {
    std::string page;        // where the ad mediation keeps its rules
    int limit = 0;           // videos a game
    std::string buttonFile;  // the scene file of its button; empty without one
};

const RewardOffer& getRewardOffer(int rewardType);  // an unknown type has nothing to offer
