#pragma once
// Guide levels: prepared boards and shapes that teach new players the classic mode.

#include <string>
#include <vector>

#include "Classes/shapes/ClassicPatterns.h"

struct sGuideLvlCfg {
    // {colour, column, row} of each tile that is on the board at the start.
    std::vector<std::vector<int>> tiles;
    // {-1, position in the pattern list of the board type} for each shape.
    std::vector<std::vector<int>> shapes;
    // Tells in which slots the first shapes are dealt. 1: slots 0 and 1; 2: only slot 1; any other number:
    // all three slots.
    int sBlanks = 0;
    std::vector<int> order;          // for each step, the slot whose shape is to be placed; -1 ends the steps
    std::vector<engine::Vec2> spos;  // for each step, the board cell for the top left of the shape's grid
};

// Returns the slots in which the first shapes of the level are dealt, in the order of the shapes.
std::vector<int> getGuideSlots(const sGuideLvlCfg& level);

// Returns whether the level can be played to its end on a board with these patterns; a player could not leave
// it otherwise. Each step needs a shape in the step's slot and room for that shape. A level without steps
// only needs one shape that fits.
bool canBeFollowed(const sGuideLvlCfg& level, const std::vector<patternItem>& patterns);

// The guide levels in the order of play.
extern std::vector<sGuideLvlCfg> g_guideLvls;

// Reads guide levels from a tile map and appends them to g_guideLvls. Each level takes two layers: first the
// tiles, then the shapes. A level that cannot be played in the first classic mode is left out: all new
// players begin with this mode.
void initGudeLvls(std::string fileName);
