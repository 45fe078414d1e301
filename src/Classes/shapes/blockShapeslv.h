#pragma once

#include <map>
#include <string>
#include <vector>

#include "Classes/shapes/ShapeGrids.h"

// One shape in one orientation.
struct patternItemLv {
    std::string group = {};  // the letter of the shape; empty in `patternsStyle`
    std::string name = {};   // the letter and the number of the orientation, such as "B2"
    ShapeGrid grid;
    int groupId = 0;
    int weight = 0;
    std::vector<engine::Vec2> cells = {};
    int weightSum = 0;  // sum of the weights in the list up to and including this pattern
};

// The tile types of the level mode: `names` gives the name of each number, `types` the number of each name.
struct TileTypeNames {
    const std::map<int, std::string>& names;
    std::map<std::string, int>& types;
};

// The catalogue of all shapes of the level mode. The classic mode has lists of its own.
class blockShapeslv {
public:
    void init();
    void reset4();  // sets `patterns4` back to the patterns and weights of PATTERNS_4
    void initShapes();
    void initStyleLv();

    // Computes `cells` and `weightSum` of all patterns in the list, and sets their `groupId` to 1.
    static void extractPatternsLv(std::vector<patternItemLv>& patterns);

    // Reads the weights of `patterns4` from a file, if the file exists. A line such as "B: 10" gives the
    // weight of a group; four times this weight is shared out among the patterns of the group. Returns the
    // number in the line "Score", or 0 when there is no such line.
    int initForPatterns4(const std::string& path);

    // Compares `patternsLv` with `patterns4`: prints for each pattern whether it is in both lists.
    void test() const;

    // The patterns that the level board deals from, unless it deals from `patternsStyle`. The board names a
    // pattern by its position in the list.
    std::vector<patternItemLv> patternsLv;
    std::vector<patternItemLv> patternsStyle;
    std::vector<patternItemLv> patterns4;
    ShapeGridMap shapeGrids;

    // Returns the names of the tile types; `types` may be empty, because the catalogue fills it in. The level
    // configuration sets this function before the catalogue is first used.
    static TileTypeNames (*tileTypeNames)();
};

// Returns the catalogue, of which there is only one. Makes it on the first call. For the main thread only.
blockShapeslv* _blockShapeslv();
