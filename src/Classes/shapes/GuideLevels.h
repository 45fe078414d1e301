#pragma once
// The scripted boards on which a new player of the classic mode places prepared shapes.

#include <string>
#include <vector>

#include "engine/base/Vec2.h"

struct sGuideLvlCfg {
    std::vector<std::vector<int>> tiles;   // {colour, column, row} of each tile that lies there at the start
    std::vector<std::vector<int>> shapes;  // {-1, position in the board type's pattern list} of each shape
    // Which slots the first shapes come in. 1: slots 0 and 1; 2: only slot 1; anything else: all three.
    int sBlanks = 0;
    std::vector<int> order;          // the slot to play from at each step; -1 ends the steps
    std::vector<engine::Vec2> spos;  // the board cell that the shape's grid goes to at each step
};

// Returns the slots in which the level's first shapes are dealt, in the order of the shapes.
std::vector<int> getGuideSlots(const sGuideLvlCfg& level);

// The guide levels in the order of play.
extern std::vector<sGuideLvlCfg> g_guideLvls;

// Appends the levels of a tile map to g_guideLvls. Each level has two layers, first the tiles and then the
// shapes. A level that cannot be played is left out.
void initGudeLvls(std::string fileName);
