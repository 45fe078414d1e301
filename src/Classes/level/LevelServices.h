#pragma once
// What a level needs of the mode around it.

#include <memory>

#include "Classes/dealing/BlockShapeSystem.h"
#include "Classes/level/Block3dLevelDelegate.h"
#include "Classes/level/EnterBlock3dLevelParams.h"
#include "Classes/level/TileEffect.h"

// The level director is one.
struct LevelServices {
    Block3dLevelDelegate* delegate = nullptr;            // never null while a level is played
    block3dLevelGroupDelegate* groupDelegate = nullptr;  // nor this one
    std::shared_ptr<BlockShapeSystem> shapeSystem;       // nor this one
    std::shared_ptr<TileEffect> tileEffect, gemDropEffect;
    EnterBlock3dLevelParams params;                      // of the last entry
    float scoreGoalRate = 1, goalRate = 1;               // factors for the amounts of goals
    engine::Handler<int(int level)> triggerReplayCount;  // adds one to the replays of a level, and gives them

    // The player has seen the result of a level.
    void onExitGameLayer() const {
        if (params.exitGameLayerFn) params.exitGameLayerFn();
    }
};
