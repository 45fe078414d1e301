#pragma once
// The scripted boards on which a new player of the classic mode places prepared shapes.

#include <string>
#include <vector>

#include "engine/base/Vec2.h"

struct sGuideLvlCfg {
    std::vector<std::vector<int>> tiles;   // {colour, column, row} of each tile that lies there at the start
    std::vector<std::vector<int>> shapes;  // {-1, position in the board type's pattern list}
    int sBlanks = 0;         // 1: two shapes, in slots 0 and 1; 2: one shape, in slot 1; else slot by slot
    std::vector<int> order;  // the slot to play from, step by step; -1 ends the steps
    std::vector<engine::Vec2> spos;  // for each step, the board cell that the shape's grid goes to
};

// Where its first shapes are dealt, in their order.
std::vector<int> getGuideSlots(const sGuideLvlCfg& level);

extern std::vector<sGuideLvlCfg> g_guideLvls;

// Appends the levels of a tile map: two layers a level, first the tiles, then the shapes. A level that cannot
// be played is left out.
void initGudeLvls(std::string fileName);
