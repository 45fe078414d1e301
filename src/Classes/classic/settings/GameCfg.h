#pragma once
// The names under which servers and leaderboards know the game, and the size for which its screens are drawn.

#include <string>

#include "engine/base/Geometry.h"

struct GameCfg {
    std::string gameName = "rizEzudur3";
    engine::Size designSize{640, 1136};
    std::string gameKey = "rizEzudur3";
    // Which side of `designSize` fills the screen: 1: the height, 2: the width, 0: depends on the screen's
    // shape.
    int fitMode = 0;
};

inline GameCfg g_gameCfg;
