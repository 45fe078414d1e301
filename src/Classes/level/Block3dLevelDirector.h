#pragma once

#include <memory>
#include <string>

#include "Classes/level/LevelServices.h"
#include "storage/Vz_UserDefault.h"

class MirvaneDirector;
class lvblockController2;

// Keeps the services of the level mode while the program runs, and makes its screen.
class Block3dLevelDirector : public LevelServices {
public:
    // Makes the level mode's screen, which has no parent yet. All callbacks in `entry` must be set.
    lvblockController2* getLayerWithoutLoading(const EnterBlock3dLevelParams& entry);

    // Replaces the dealing layer for levels by a new one, which reads the player's stored data again.
    void resetShapeSystem();

    void initEditor();
    void clearData();  // deletes the stored game of a level, and everything in `levelStore`
    void finishGuide(int level);

    // For makers of levels: returns the faults of a level file, one on each line, or a text that says that
    // there are none.
    static std::string checkLevelFile(const std::string& path);

    // The strategy group that deals the shapes; 9997 until the player enters the level mode.
    int shapeStrategyType = 9997;
    Vz_UserDefault levelStore;

private:
    friend Block3dLevelDirector* _block3dLevelDirector();
    void enableInit();
};

Block3dLevelDirector* _block3dLevelDirector();
