#pragma once
// The shape catalogue of the level mode, apart from the classic lists.

#include <map>
#include <string>
#include <vector>

#include "Classes/shapes/ShapeGrids.h"

// One shape in one orientation.
struct patternItemLv {
    std::string group = {};  // the letter of the shape; empty for a style
    std::string name = {};   // the letter and the number of the orientation, such as "B2"
    ShapeGrid grid;
    int groupId = 0;
    int weight = 0;
    std::vector<engine::Vec2> cells = {};
    int weightSum = 0;  // sum of the weights in the list up to this pattern
};

// The tile types of the level mode: names by number, and numbers by name.
struct TileTypeNames {
    const std::map<int, std::string>& names;
    std::map<std::string, int>& types;
};

class blockShapeslv {
public:
    void init();
    void reset4();  // sets `patterns4` back to the table
    void initShapes();
    void initStyleLv();

    // Fills in the cells and `weightSum` of all patterns, and sets `groupId` to 1.
    static void extractPatternsLv(std::vector<patternItemLv>& patterns);

    // Reads the weights of `patterns4` from a file with lines such as "B: 10", if it exists. The patterns of
    // a group share four times the group's number. Returns the number after "Score", or 0 without one.
    int initForPatterns4(const std::string& path);

    // Prints for each pattern of `patternsLv` and of `patterns4` whether the other list has it.
    void test() const;

    // The pattern lists. The level board deals from `patternsLv` or `patternsStyle` and names a pattern by
    // its position.
    std::vector<patternItemLv> patternsLv;
    std::vector<patternItemLv> patternsStyle;
    std::vector<patternItemLv> patterns4;
    ShapeGridMap shapeGrids;

    // Returns the tables of tile types, of which the catalogue fills in `types`. The level configuration sets
    // this function before the catalogue is first used.
    static TileTypeNames (*tileTypeNames)();
};

// Returns the only catalogue, which is made on first use. For the main thread.
blockShapeslv* _blockShapeslv();
