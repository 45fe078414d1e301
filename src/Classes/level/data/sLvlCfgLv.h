#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "Classes/level/data/eEleTypeLv.h"
#include "engine/base/Geometry.h"

// A level, as its file describes it.
struct sLvlCfgLv {
    engine::Size mapSize{8, 8};

    // ---- What lies on the board: {element type, column, row}.

    std::vector<std::vector<int>> blocks;
    std::vector<std::vector<int>> covers;
    std::vector<std::vector<int>> blockParams;  // for each of `blocks`, the initial state of its tile

    std::vector<std::pair<std::string, int>> goals;  // the name and amount of each goal
    bool oldMapVersion = false;
    // The rule by which special tiles appear, 1 to 3: see CVexaBoardLv::doesSpecialTileAppear.
    int refreshAlg = 1;

    std::vector<std::vector<int>> dealList;  // the shapes in the order of dealing; each is {-1, shape id}

    // ---- Guide levels.

    int guideRead = 0;         // 1: the level has a guide
    bool isGuideFile = false;  // whether this is the guide variant of the level
    // Which slots get a first shape. 1: the first two, 2: the middle one, any other number: all.
    int guideBlankMode = 0;
    std::vector<int> guideOrder;
    std::vector<engine::Vec2> guidePositions;
    // Special elements in the cells of the first shapes. A key is "se_<slot>_<cell>", its value the name of
    // the element.
    std::map<std::string, std::string> guideCellElements;

    // ---- Elements that appear during the game.

    std::vector<std::string> elementTypes;
    std::vector<int> elementInterval;
    std::vector<std::string> randomTypes;
    std::vector<eEleTypeLv> blockColors;
};
