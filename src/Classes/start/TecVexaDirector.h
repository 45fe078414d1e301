#pragma once
// Makes the game's two scenes: the home page of the level mode, and the classic game.

#include <memory>

#include "Classes/level/Block3dLevelSystem.h"

class TecVexaDirector {
public:
    // With two entries the home page leads into the classic game too.
    engine::Scene* getBlock3dLevelScene(bool twoEntries);

    engine::Scene* getTecScene();  // null, and a line in the log, without the classic screen's file

private:
    EnterBlock3dLevelParams getLevelParams(bool twoEntries);

    std::shared_ptr<Block3dLevelSystem> levelSystem;
};

TecVexaDirector* _tecVexaDirector();
