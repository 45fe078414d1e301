/*
 * Builds the five board layouts once, before main starts, from one recipe for square boards and
 * one for the hexagonal board.
 */
#include "Classes/classic/settings/MapCfg.h"

#include "Classes/shapes/ShapeGrids.h"
#include "ui/qj/other.h"

namespace {

MapCfg squares(float side, int species) {
    MapCfg layout;
    layout.mapSz = {side, side};
    layout.tileSz = {74, 74};
    layout.defValue = -1;
    layout.startTileValue = -3;
    layout.mapOrientation = eMapOrth;
    layout.shapeCount = 3;
    layout.speciesCount = species;
    layout.bkImage = "orthbk";
    layout.hintImage = "orthHint";
    layout.shadowImage = "orthShadow2";
    layout.tileImage = "0orth";
    layout.shapeGridSz = SQUARE_SHAPE_GRID;
    return layout;
}

MapCfg hexagons() {
    MapCfg layout;
    layout.mapSz = {9, 9};
    layout.tileSz = {70, qj::other::hexH2W(70)};
    layout.defValue = -1;
    layout.startTileValue = -3;
    layout.mapOrientation = eMapHexRow;
    // Rows are nine cells wide, and these 20 cells cut the corners off: 81 - 20 leaves 61 cells,
    // in rows of 5, 6, 7, 8, 9, 8, 7, 6 and 5.
    layout.cellMask = {{0, 0}, {1, 0}, {7, 0}, {8, 0}, {0, 1}, {7, 1}, {8, 1}, {0, 2}, {8, 2}, {8, 3},
                       {8, 5}, {0, 6}, {8, 6}, {0, 7}, {7, 7}, {8, 7}, {0, 8}, {1, 8}, {7, 8}, {8, 8}};
    layout.shapeCount = 3;
    layout.speciesCount = 21;
    layout.bkImage = "hexbk";
    layout.hintImage = "hexHint";
    layout.tileImage = "hex";
    layout.shapeGridSz = HEX_SHAPE_GRID;
    return layout;
}

}  // namespace

// The position is the board type, so a new layout belongs at the end; inserting one earlier would
// shift the types after it.
const std::array<MapCfg, 5> g_mapCfg = {squares(10, 19), squares(10, 8), hexagons(), squares(8, 8),
                                        squares(8, 19)};
