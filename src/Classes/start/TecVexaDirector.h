#pragma once

#include <memory>

#include "Classes/level/Block3dLevelSystem.h"

// Makes the game's two scenes: the home page with the levels, and the classic game.
class TecVexaDirector {
public:
    // Returns the home page, from which the player enters the classic game. With `twoEntries` the page also
    // offers the levels.
    engine::Scene* getBlock3dLevelScene(bool twoEntries);

    // Returns the classic game. If its screen cannot be read, logs that and returns null.
    engine::Scene* getTecScene();

private:
    EnterBlock3dLevelParams getLevelParams(bool twoEntries);

    std::shared_ptr<Block3dLevelSystem> levelSystem;
};

TecVexaDirector* _tecVexaDirector();
