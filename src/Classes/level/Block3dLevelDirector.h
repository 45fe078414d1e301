#pragma once
// What the level mode keeps while the program runs, and the way into its screen.

#include <memory>
#include <string>

#include "Classes/level/LevelServices.h"
#include "storage/Vz_UserDefault.h"

class MirvaneDirector;
class lvblockController2;

class Block3dLevelDirector : public LevelServices {
public:
    // Makes the level mode's screen, which has no parent yet. All callbacks in `entry` must be set.
    lvblockController2* getLayerWithoutLoading(const EnterBlock3dLevelParams& entry);

    // Makes the dealing layer for levels anew. It reads again what is stored of the player.
    void resetShapeSystem();

    void initEditor();
    void clearData();  // deletes the stored level, and all of `levelStore`
    void finishGuide(int level);

    // Returns what is wrong with a level file, one line for each fault, or a text that says that nothing is.
    // For makers of levels.
    static std::string checkLevelFile(const std::string& path);

    int shapeStrategyType = 9997;  // the strategy group that deals; 9997 until the first entry
    Vz_UserDefault levelStore;

private:
    friend Block3dLevelDirector* _block3dLevelDirector();
    void enableInit();
};

Block3dLevelDirector* _block3dLevelDirector();
