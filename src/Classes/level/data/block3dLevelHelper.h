#pragma once
// Reads level files. One that is missing or damaged gives an empty level.

#include <string>

#include "Classes/level/data/sLvlCfgLv.h"
#include "engine/drawing/GLProgram.h"

class block3dLevelHelper {
public:
    // Unless it is to be skipped, the guide variant of the file is read when there is one.
    static sLvlCfgLv getLevelConfig(const std::string& fileName, bool skipGuide);
    static sLvlCfgLv getCatLevelCfgLv(const std::string& category, int level, bool skipGuide);

    // Of the daily challenge.
    static sLvlCfgLv getLevelCfgLv(int level, bool numbered);

    // The shadow that tiles throw on one another, in kinds from 0 to 9. Null unless levels are drawn in
    // perspective.
    static engine::GLProgram* getSplitShadowProgram(int kind);
    static inline bool _3d = false;
};
