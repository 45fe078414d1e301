#pragma once
// How the classic side enters the level mode.

#include <memory>
#include <string>

#include "Classes/level/Block3dLevelDirector.h"

class Block3dLevelSystem {
public:
    static std::shared_ptr<Block3dLevelSystem> create() { return std::make_shared<Block3dLevelSystem>(); }

    // Adds the level mode's screen to the scene of the record, whose callbacks must be set.
    void enterGameLayer(const EnterBlock3dLevelParams& params);

    // In place of the player's progress, which hears of the levels otherwise.
    void setDelegate(Block3dLevelDelegate* delegate) { _block3dLevelDirector()->delegate = delegate; }
    void useEditor() { _block3dLevelDirector()->initEditor(); }

    // Where the user store keeps the level that is being played.
    static std::string getGameProfileKey() { return Block3dLevelDirector::getGameProfileKey(); }

    // The level mode as the first scene of a program, with nothing beside it.
    static void readme();
};
