#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/map/MapTypes.h"

// The layout of a classic board.
struct MapCfg : MapCfgKernal {
    std::vector<engine::Vec2> cellMask;  // cells that are no part of the board
    int shapeCount = 0;                  // number of shapes that are dealt at once
    int speciesCount = 0;                // number of different patterns that may be dealt when a game begins
    // ---- How the names of pictures begin. The suffix of the colour style and ".png" are added.

    std::string bkImage;
    std::string hintImage;
    std::string shadowImage;
    std::string tileImage;
    engine::Size shapeGridSz;  // size of the grid that a shape is drawn on, in cells
    int noRepeat = 0;          // 1: no pattern comes twice in a deal; set by each board
};

// The layouts by board type: "othr", "othl", "hexr", "othl8", "othr8".
extern const std::array<MapCfg, 5> g_mapCfg;
