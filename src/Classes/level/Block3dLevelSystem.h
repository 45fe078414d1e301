#pragma once
// How the classic side enters the level mode.

#include <memory>
#include <string>

#include "Classes/level/EnterBlock3dLevelParams.h"

// There are no levels to play: who enters finds himself in the classic game one frame later.
class Block3dLevelSystem {
public:
    static std::shared_ptr<Block3dLevelSystem> create() { return std::make_shared<Block3dLevelSystem>(); }

    void enterGameLayer(const EnterBlock3dLevelParams& params) {
        const auto leave = [play = params.playClassicFn](float) { play(); };
        params.scene->scheduleOnce(leave, 0, "playClassic");
    }

    // Where the user store keeps the level that is being played.
    static std::string getGameProfileKey() { return "block_gamesave_block3_gametype6"; }
};
