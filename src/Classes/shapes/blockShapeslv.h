#pragma once
// The shape catalogue of the level mode, apart from the classic lists.

#include <map>
#include <string>
#include <vector>

#include "Classes/shapes/ShapeGrids.h"

// One shape in one orientation.
struct patternItemLv {
    std::string group = {};  // a letter; empty for a style
    std::string name = {};   // the letter and the number of the orientation
    ShapeGrid grid;
    int groupId = 0;
    int weight = 0;
    std::vector<engine::Vec2> cells = {};
    int weightSum = 0;  // of the list up to here
};

// The tile types of the level mode, by number and by name.
struct TileTypeNames {
    const std::map<int, std::string>& names;
    std::map<std::string, int>& types;
};

class blockShapeslv {
public:
    void init();
    void reset4();  // back to the weights of the table
    void initShapes();
    void initStyleLv();

    // Fills in the cells and the running weights.
    static void extractPatternsLv(std::vector<patternItemLv>& patterns);

    // Takes the weights of patterns4 from a file with lines such as "B: 10", when there is one. The patterns
    // of a group share four times its number. Returns the number after "Score", 0 without one.
    int initForPatterns4(const std::string& path);

    // Prints which patterns only one of the two lists has.
    void test() const;

    // The level board deals from one of the first two lists and names a pattern by its position.
    std::vector<patternItemLv> patternsLv;
    std::vector<patternItemLv> patternsStyle;
    std::vector<patternItemLv> patterns4;
    ShapeGridMap shapeGrids;

    // Gives the tables of the level configuration, which lives above this room and sets this before the
    // catalogue is first used. The catalogue fills in the types.
    static TileTypeNames (*tileTypeNames)();
};

// The one catalogue, made on first use. For the main thread.
blockShapeslv* _blockShapeslv();
