#pragma once

#include <string>

#include "engine/base/Geometry.h"

// The names under which servers and leaderboards know the game, and the size for which its screens are drawn.
struct GameCfg {
    std::string gameName = "rizEzudur3";
    engine::Size designSize{640, 1136};
    std::string gameKey = "rizEzudur3";
    // Which side of `designSize` is made to fit the screen exactly. 1: the height, 2: the width, 0: the side
    // with which the whole page can be seen.
    int fitMode = 0;
};

inline GameCfg g_gameCfg;
