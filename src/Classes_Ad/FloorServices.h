#pragma once
// What prices and loading ask of the services that choose the lowest prices to ask for.

#include <string>

#include "Classes_Ad/AlgoBase.h"
#include "engine/base/Handler.h"

namespace ad {

// Connected before `AdUtils` starts, next to `AdServices::pricing`. A function that is not set does nothing.
struct FloorServices {
    // New, autoreleased, not initialised. Without one a dynamic pool loads nothing.
    engine::Handler<AlgoBase*(AdShowType, const std::string& poolName)> createAlgorithm;

    engine::Handler<int()> getSessionNum;  // how often the player has come to the game
    engine::Handler<void(AdShowType, int position)> updateMaxFloor;         // also from a worker thread
    engine::Handler<void(const std::string& country)> onAdWorthCountryGot;  // for the log of what ads earn

    static FloorServices& connected() {
        static auto& only = *new FloorServices;
        return only;
    }
};

}  // namespace ad
