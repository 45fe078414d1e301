#pragma once

#include <string>

#include "Classes/level/skins/BlockBaseAni.h"
#include "json11/json11.hpp"

// The base of the gem theme and the technical theme. Reads levels from files that hold one level or many.
class ThemeAni : public BlockBaseAni {
public:
    BlockBaseAni_LevelConfig onGetLevelConfig(const std::string& file) override;
    // Returns one level from a file that holds many; `level` counts from 1. The file stays in memory until a
    // level from another file is asked for.
    BlockBaseAni_LevelConfig onGetLevelConfig(const std::string& file, int level) override;

private:
    std::string keptFile;
    json11::Json keptLevels;
};
