#pragma once

#include <string>

#include "Classes/level/skins/BlockBaseAni.h"
#include "json11/json11.hpp"

// Reads the levels of a theme from files that hold one level or many.
class LevelCollection {
public:
    static BlockBaseAni_LevelConfig readLevel(const std::string& file);

    // Returns one level from a file that holds many. `level` counts from 1. The file stays in memory until a
    // level from another file is asked for.
    BlockBaseAni_LevelConfig readLevel(const std::string& file, int level);

private:
    std::string keptFile;
    json11::Json keptLevels;
};
