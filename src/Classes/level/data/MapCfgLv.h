#pragma once

#include <string>
#include <vector>

#include "Classes/map/MapTypes.h"

// The size of a level's board, and its pictures. A tile with the value `startTileValue` is not seen and
// belongs to no line.
struct MapCfgLv : MapCfgKernal {
    std::vector<engine::Vec2> cells;
    int shapeSlotCount = 0;
    // The board deals only the first shapes of its catalogue: this many, plus one for each score level.
    int patternCount = 0;
    std::string backgroundImage;
    std::string hintImage;
    std::string shadowImage;
    std::string tileImage;
    engine::Size maxShapeSize;  // columns and rows of the grid in which the cells of a shape lie
    bool closingFlag = false;
};
