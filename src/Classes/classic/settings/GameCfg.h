#pragma once
// What the game is called where others keep lists of games, and how large its screens are drawn.

#include <string>

#include "engine/base/Geometry.h"

struct GameCfg {
    std::string gameName = "rizEzudur3";
    engine::Size designSize{640, 1136};
    std::string gameKey = "rizEzudur3";
    int fitMode = 0;  // 0: by the shape of the screen, 1: whole height, 2: whole width
};

inline GameCfg g_gameCfg;
