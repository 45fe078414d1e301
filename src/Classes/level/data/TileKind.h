#pragma once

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

// The arguments of the functions that make tiles.
struct TileStart {
    CVexaBoardLv* board;
    const std::vector<engine::Vec2>& cells;
    int type;
    const std::vector<int>& params;  // the tile's initial state, from the level or from the stored game
    const sLvlCfgLv& level;
};

// A kind of tile or cover, with all that the level mode knows of it: a row of the table in
// level/tiles/tileKinds.cpp. Properties that the row leaves out keep the values given here. The board, the
// skins, and the reader and the checker of level files use this table.
struct TileKind {
    static constexpr int unlimited = 100000;

    eEleTypeLv type = eEleNone;
    // The kind's number in levels of a theme; 0: the same as `type`. There tiles have numbers below 101, and
    // covers those from 101 on.
    int numberInLevels = 0;
    char letter = 0;  // the letter for this kind in the drawings from which tools/makelevels makes levels
    // Whether the tile covers 2 x 2 cells. In the drawings of levels, its lower left cell has the kind's
    // letter, and the three other cells have that letter in lower case.
    bool isLarge = false;
    // The kind that the tile turns into as soon as it is made. eEleNone: the tile stays as it is.
    eEleTypeLv becomes = eEleNone;

    // ---- The goal that this kind counts for.

    // The name of the goal that the kind counts for; several kinds can share a goal.
    std::string_view name = {};
    std::string_view sceneName = {};  // what scenes call the goal; empty: `name`
    // How much one tile brings towards the goal. Glass is an exception: for glass this is the number of hits
    // that break it, and each broken glass adds 1 to the goal.
    int brings = 0;
    // Whether the goal can only be reached with tiles and covers that are on the board from the beginning.
    bool isScarce = false;
    // The kind of tile that brings this goal into the game. eEleNone: this kind itself.
    eEleTypeLv broughtBy = eEleNone;

    // ---- The looks of this kind.

    std::string_view picture = {};
    std::string_view gemPicture = {};  // the picture in the gem theme; empty: `picture`
    eEleTypeLv color = eEleNone;       // for a gem: the colour of the tile under it

    // ---- Functions that make the tile or cover. Dealt shapes bring elements for a goal only if `makeManger`
    // is set.

    CVexaTileLv* (*make)(const TileStart& start) = nullptr;
    std::unique_ptr<CSameTileManger> (*makeManger)() = nullptr;
    CTileCover* (*makeCover)(CVexaTileLv* tile, const TileKind& kind) = nullptr;

    constexpr int getNumberInLevels() const { return numberInLevels ? numberInLevels : type; }
};

std::span<const TileKind> tileKinds();   // all kinds, in the order of their types
const TileKind* findTileKind(int type);  // returns the kind with this type; null: there is none
bool isGem(int type);                    // whether the type is a gem, which lies on a tile of its colour
