#pragma once
// All that the level mode knows of a kind of tile or cover: one row of the table in
// level/tiles/tileKinds.cpp, beside the classes of the tiles. The reader and the checker of level files, the
// skins and the board read it.

#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "Classes/level/data/eEleTypeLv.h"
#include "engine/base/Vec2.h"

class CSameTileManger;
class CTileCover;
class CVexaBoardLv;
class CVexaTileLv;
struct sLvlCfgLv;

// What a new tile is made from.
struct TileStart {
    CVexaBoardLv* board;
    const std::vector<engine::Vec2>& cells;
    int type;
    const std::vector<int>& params;  // what this tile begins with, from the level or from the stored game
    const sLvlCfgLv& level;
};

// One kind of tile or cover. What its row leaves out, the kind does not have.
struct TileKind {
    static constexpr int unlimited = 100000;

    eEleTypeLv type = eEleNone;
    int numberInLevels = 0;  // its number in levels of a theme; 0: the same as `type`
    char letter = 0;         // the letter for this kind in drawn levels
    // Whether it stands on 2 x 2 cells. In drawn levels, three of them have the letter in lower case.
    bool isLarge = false;
    // The kind that such a tile turns into as soon as it is made. eEleNone: it stays as it is.
    eEleTypeLv becomes = eEleNone;

    // ---- What it counts for.

    std::string_view name = {};       // the name of its goal; kinds with the same name share it
    std::string_view sceneName = {};  // what scenes call the goal, if that is another name
    // How much one tile brings towards the goal. For glass it is the number of hits that it takes, though
    // glass of any thickness counts once, when it breaks.
    int brings = 0;
    // Whether the goal can only be reached with what lies on the board when the level begins.
    bool isScarce = false;
    eEleTypeLv broughtBy = eEleNone;  // the kind of tile that brings this goal, if it is another one

    // ---- How it looks.

    std::string_view picture = {};
    std::string_view gemPicture = {};  // the picture in the gem theme, if it is another one
    eEleTypeLv color = eEleNone;       // the colour of the tile that this gem lies on

    // ---- Functions that make it. What a goal needs comes with dealt shapes only if it has `makeManger`.

    CVexaTileLv* (*make)(const TileStart& start) = nullptr;
    std::unique_ptr<CSameTileManger> (*makeManger)() = nullptr;
    CTileCover* (*makeCover)(CVexaTileLv* tile, const TileKind& kind) = nullptr;
};

std::span<const TileKind> tileKinds();   // in the order of their types
const TileKind* findTileKind(int type);  // null when the type has no row
bool isGem(int type);                    // whether the type is a gem, which lies on a tile of its colour
