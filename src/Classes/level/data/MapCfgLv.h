#pragma once
// The layout of a level's board.

#include <string>
#include <vector>

#include "Classes/map/MapTypes.h"

// A tile with the value `startTileValue` is not seen and belongs to no line.
struct MapCfgLv : MapCfgKernal {
    std::vector<engine::Vec2> cells;
    int shapeSlotCount = 0;
    int patternCount = 0;  // patterns in play when a level begins
    std::string backgroundImage;
    std::string hintImage;
    std::string shadowImage;
    std::string tileImage;
    engine::Size maxShapeSize;  // cells that a shape is drawn on
    bool closingFlag = false;
};
