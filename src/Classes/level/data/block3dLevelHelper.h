#pragma once

#include <string>

#include "Classes/level/data/sLvlCfgLv.h"
#include "engine/drawing/GLProgram.h"

// Reads level files. A missing or damaged file gives an empty level.
class block3dLevelHelper {
public:
    // Reads the guide variant of the file if there is one. Otherwise, or with `skipGuide`, reads the file
    // itself.
    static sLvlCfgLv getLevelConfig(const std::string& fileName, bool skipGuide);
    static sLvlCfgLv getCatLevelCfgLv(const std::string& category, int level, bool skipGuide);

    // Reads a level of the daily challenge. Without `numbered`, returns an empty level.
    static sLvlCfgLv getLevelCfgLv(int level, bool numbered);

    // Returns the shader for the shadow that tiles throw on one another. `kind` chooses the
    // shader: 0 the normal one, 1 to 9 the second one. Returns null for other numbers, and unless levels are
    // drawn in perspective.
    static engine::GLProgram* getSplitShadowProgram(int kind);
    static inline bool _3d = false;
};
