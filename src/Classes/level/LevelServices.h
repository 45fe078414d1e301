#pragma once

#include <memory>

#include "Classes/dealing/BlockShapeSystem.h"
#include "Classes/level/Block3dLevelDelegate.h"
#include "Classes/level/EnterBlock3dLevelParams.h"
#include "engine/base/Handler.h"

class LibEditor;
class MirvaneDirector;
class block3dEffect;

// The part of Block3dLevelDirector that the board and the screen of a level may use.
struct LevelServices {
    // Returns the key under which the user store keeps the level that is being played.
    static std::string getGameProfileKey() { return "block_gamesave_block3_gametype6"; }

    Block3dLevelDelegate* delegate = nullptr;  // is told what happens in levels; not null during a level
    // Could give groups of players shapes of their own, but does nothing; not null during a level.
    block3dLevelGroupDelegate* groupDelegate = nullptr;
    std::shared_ptr<BlockShapeSystem> shapeSystem;  // deals the shapes; not null during a level
    std::shared_ptr<MirvaneDirector> mirvane;       // the player's progress; not null during a level
    std::shared_ptr<LibEditor> editor;  // the editor for makers of levels; not null during a level
    std::shared_ptr<block3dEffect> tileEffect, gemDropEffect;  // how tiles of the gem theme leave the board
    // What the classic side handed over when the player last entered the level mode.
    EnterBlock3dLevelParams params;
    // Factors for the amounts of goals: the first for score goals, the second for all others.
    float scoreGoalRate = 1, goalRate = 1;
    // Counts one more defeat in this level. Returns how often the level has been lost.
    engine::Handler<int(int level)> triggerReplayCount;

    // ---- The level to play.

    std::string getRootFile() const;
    std::string getNowLevelFile() const;
    int getNowLevelID() const;

    // ---- Functions that call the classic side.

    void changePrivacyState() const { params.changePrivacyFn(); }
    void onPlayClassic() const { params.playClassicFn(); }

    // Leads back to the classic side, after a victory or at the end of a daily challenge.
    void onExitGameLayer() const {
        if (params.exitGameLayerFn) params.exitGameLayerFn();
    }
};
