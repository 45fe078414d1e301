#pragma once

#include <memory>
#include <string>

#include "Classes/level/Block3dLevelDirector.h"

// How the classic side enters the level mode.
class Block3dLevelSystem {
public:
    static std::shared_ptr<Block3dLevelSystem> create() { return std::make_shared<Block3dLevelSystem>(); }

    // Adds the level mode's screen to `params.scene`. All callbacks in `params` must be set.
    void enterGameLayer(const EnterBlock3dLevelParams& params);

    // Sets the object that is told what happens in the levels. Until this is called, that object is
    // MirvaneDirector, which keeps the player's progress.
    void setDelegate(Block3dLevelDelegate* delegate) { _block3dLevelDirector()->delegate = delegate; }
    void useEditor() { _block3dLevelDirector()->initEditor(); }

    // Returns the key under which the user store keeps the level that is being played.
    static std::string getGameProfileKey() { return Block3dLevelDirector::getGameProfileKey(); }

    // Shows the level mode alone, as the first scene of a program.
    static void readme();
};
