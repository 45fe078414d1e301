#pragma once
// A level, as its file describes it.

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "Classes/level/data/eEleTypeLv.h"
#include "engine/base/Geometry.h"

struct sLvlCfgLv {
    engine::Size mapSize{8, 8};

    // ---- What lies on the board: {element type, column, row}.
    std::vector<std::vector<int>> blocks;
    std::vector<std::vector<int>> covers;
    std::vector<std::vector<int>> blockParams;  // for each block what its tile begins with

    std::vector<std::pair<std::string, int>> goals;  // name and amount
    bool oldMapVersion = false;
    int refreshAlg = 1;  // by which rule special tiles appear: 1, 2 or 3

    std::vector<std::vector<int>> dealList;  // {-1, shape id}

    // ---- Guide levels.
    int guideRead = 0;         // 1: the file guides
    bool isGuideFile = false;  // the level's guide variant was read
    int guideBlankMode = 0;    // which slots the first shapes stand in
    std::vector<int> guideOrder;
    std::vector<engine::Vec2> guidePositions;
    std::map<std::string, std::string> guideCellElements;  // "se_<shape>_<cell>" to an element's name

    // ---- What appears during the game.
    std::vector<std::string> elementTypes;
    std::vector<int> elementInterval;
    std::vector<std::string> randomTypes;
    std::vector<eEleTypeLv> blockColors;
};
