#pragma once
// What a level needs of the mode around it.

#include <memory>

#include "Classes/dealing/BlockShapeSystem.h"
#include "Classes/level/Block3dLevelDelegate.h"
#include "Classes/level/EnterBlock3dLevelParams.h"
#include "Classes/level/TileEffect.h"

class LibEditor;
class MirvaneDirector;

// The level director is one. The rooms below it see no more of it.
struct LevelServices {
    // Where the user store keeps the level that is being played.
    static std::string getGameProfileKey() { return "block_gamesave_block3_gametype6"; }

    Block3dLevelDelegate* delegate = nullptr;            // never null while a level is played
    block3dLevelGroupDelegate* groupDelegate = nullptr;  // nor this one
    std::shared_ptr<BlockShapeSystem> shapeSystem;       // nor this one
    std::shared_ptr<MirvaneDirector> mirvane;            // nor this one: how far the player is
    std::shared_ptr<LibEditor> editor;                   // nor this one: for whoever makes levels
    std::shared_ptr<TileEffect> tileEffect, gemDropEffect;
    EnterBlock3dLevelParams params;                      // of the last entry
    float scoreGoalRate = 1, goalRate = 1;               // factors for the amounts of goals
    engine::Handler<int(int level)> triggerReplayCount;  // adds one to the replays of a level, and gives them

    // ---- The level to play.
    std::string getRootFile() const;
    std::string getNowLevelFile() const;
    int getNowLevelID() const;

    // ---- Back to the classic side.
    void changePrivacyState() const { params.changePrivacyFn(); }
    void onPlayClassic() const { params.playClassicFn(); }

    // The player has seen the result of a level.
    void onExitGameLayer() const {
        if (params.exitGameLayerFn) params.exitGameLayerFn();
    }
};
