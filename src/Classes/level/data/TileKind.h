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

// What a new tile begins with.
struct TileStart {
    CVexaBoardLv* board;
    const std::vector<engine::Vec2>& cells;
    int type;
    const std::vector<int>& params;  // its own, from the level or from the stored game
    const sLvlCfgLv& level;
};

// What a row leaves out, the kind does not have.
struct TileKind {
    static constexpr int unlimited = 100000;

    eEleTypeLv type = eEleNone;
    int numberInLevels = 0;         // of a theme, where it is not the type
    char letter = 0;                // in drawn levels
    bool isLarge = false;           // it stands on 2 x 2 cells; the other three have the letter in lower case
    eEleTypeLv becomes = eEleNone;  // the kind that such a tile is from then on, and is stored as

    // ---- What it counts for.
    std::string_view name = {};       // its goal's; kinds of one name share a goal
    std::string_view sceneName = {};  // what scenes call the goal, where they have a word of their own
    int brings = 0;                   // of the goal, by one tile; glass as much as it takes hits
    bool isScarce = false;            // no more of the goal comes than lies there when a level begins
    eEleTypeLv broughtBy = eEleNone;  // the kind of tiles that count for it in its place

    // ---- How it looks.
    std::string_view picture = {};
    std::string_view gemPicture = {};  // the gem theme's, where it has another
    eEleTypeLv color = eEleNone;       // of the tile that a gem lies on

    // ---- Who makes it. Only what is registered comes with the dealt shapes.
    CVexaTileLv* (*make)(const TileStart& start) = nullptr;
    std::unique_ptr<CSameTileManger> (*makeManger)() = nullptr;
    CTileCover* (*makeCover)(CVexaTileLv* tile, const TileKind& kind) = nullptr;
};

std::span<const TileKind> tileKinds();   // by type
const TileKind* findTileKind(int type);  // null when there is none
bool isGem(int type);                    // it lies on a tile of its colour
