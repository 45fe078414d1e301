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
    // The screen for an entry, with no parent yet. The callbacks of the record must be set.
    lvblockController2* getLayerWithoutLoading(const EnterBlock3dLevelParams& entry);

    // A new dealing layer for the levels, with what it knows of the player.
    void resetShapeSystem();

    void initEditor();
    void clearData();  // the level that was left, and all of `levelStore`
    void finishGuide(int level);

    // For whoever makes levels: what is wrong with a level file, one line a finding.
    static std::string checkLevelFile(const std::string& path);

    int shapeStrategyType = 9997;  // until the first entry
    Vz_UserDefault levelStore;

private:
    friend Block3dLevelDirector* _block3dLevelDirector();
    void enableInit();
};

Block3dLevelDirector* _block3dLevelDirector();
