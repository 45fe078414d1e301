#pragma once
// Plain records that the board analysis, the searches and the dealing layer pass to each other.

#include <cstdint>
#include <vector>

#include "Classes/analysis/BitBoard.h"
#include "engine/base/Vec2.h"

// A board as a list of rows, from the top. Cell (x, y) is grid[y][x]; -1 is an empty cell, 1 a filled one.
using BoardGrid = std::vector<std::vector<int>>;

// A cell of the board, or a size. Can also name a whole line: (-1, row) or (column, -1).
struct AlgoVec2 {
    int x = 0;
    int y = 0;

    constexpr AlgoVec2() = default;
    constexpr AlgoVec2(int x, int y) : x(x), y(y) {}
    constexpr explicit AlgoVec2(engine::Vec2 point)
        : x(static_cast<int>(point.x)), y(static_cast<int>(point.y)) {}

    constexpr bool operator==(const AlgoVec2&) const = default;
    constexpr AlgoVec2 operator+(AlgoVec2 other) const { return {x + other.x, y + other.y}; }
    constexpr AlgoVec2 operator-(AlgoVec2 other) const { return {x - other.x, y - other.y}; }

    constexpr engine::Vec2 toVec2() const { return {static_cast<float>(x), static_cast<float>(y)}; }
    static constexpr engine::Vec2 toVec2(AlgoVec2 point) { return point.toVec2(); }

    // Returns the set that holds only this cell, in the board numbering. Returns the empty set if the cell's
    // number is 64 or more.
    BitBoard pointToUintCode() const { return pointToUintCode(*this); }
    static BitBoard pointToUintCode(AlgoVec2 point);
    static BitBoard pointToUintCode(engine::Vec2 point) { return pointToUintCode(AlgoVec2(point)); }
    static BitBoard pointsToUintCode(const std::vector<AlgoVec2>& points);
    static BitBoard pointsToUintCode(const std::vector<engine::Vec2>& points);
    // Returns the points as a set. Uses the outline numbering, which BitBoard.h explains.
    static BitBoard pointsToUintCodeForOutline(const std::vector<AlgoVec2>& points);
    // Returns the cells that belong to the set. The set is in the board numbering.
    static std::vector<AlgoVec2> unitCodeToPoints(BitBoard cells);

    void clear() { *this = {}; }
};

// Returns the number of columns and the number of rows. Both are 0 for a grid without rows.
inline AlgoVec2 sizeOf(const BoardGrid& board) {
    return board.empty() ? AlgoVec2()
                         : AlgoVec2(static_cast<int>(board[0].size()), static_cast<int>(board.size()));
}

// A candidate shape, moved so that its smallest x and y are 0.
struct Reshape {
    int index = 0;       // position of the shape in the candidate list
    int weight = 0;      // the larger, the more often GetTemplateIndex picks this shape
    AlgoVec2 size;       // size of the shape's bounding box
    AlgoVec2 offset;     // what must be added to a cell in `cells` to get its place in the original shape
    int dispersion = 0;  // how far the cells lie from their centre; the same for equal shapes

    std::vector<AlgoVec2> cells;
    std::vector<AlgoVec2> outline;       // cells outside the shape that share a side with it
    std::vector<AlgoVec2> aboveOutline;  // outline cells directly above a cell of the shape
    std::vector<AlgoVec2> belowOutline;
    std::vector<AlgoVec2> leftOutline;
    std::vector<AlgoVec2> rightOutline;
    std::vector<AlgoVec2> innerOutline;     // outline cells inside the bounding box
    std::vector<AlgoVec2> aboveBoxOutline;  // outline cells above the bounding box
    std::vector<AlgoVec2> belowBoxOutline;
    std::vector<AlgoVec2> leftBoxOutline;
    std::vector<AlgoVec2> rightBoxOutline;

    // bestMatchCounts[n]: roughly how many placements the shape has at best when n cells of the board are
    // filled.
    std::vector<int> bestMatchCounts;

    BitBoard cellCode = 0;          // `cells` as a bit set, in the board numbering
    BitBoard innerOutlineCode = 0;  // `innerOutline` as a bit set, in the outline numbering
    BitBoard aboveBoxCode = 0;      // `aboveBoxOutline` as a bit set, in the outline numbering
    BitBoard belowBoxCode = 0;      // `belowBoxOutline` as a bit set, in the outline numbering
    BitBoard leftBoxCode = 0;       // `leftBoxOutline` as a bit set, in the outline numbering
    BitBoard rightBoxCode = 0;      // `rightBoxOutline` as a bit set, in the outline numbering

    void convToBit();  // computes the bit sets, whose names end in "Code", from the lists of cells
    // Empties the lists and sets the numbers to 0. Keeps the bit sets, whose names end in "Code".
    void clear();
};

// A candidate shape whose lists of cells are kept as bit sets, in the board numbering.
struct Reshape_Bit {
    int index = 0;
    int weight = 0;
    AlgoVec2 size;
    AlgoVec2 offset;
    int dispersion = 0;
    BitBoard cellBits = 0;
    BitBoard outlineBits = 0;
    BitBoard aboveOutlineBits = 0;
    BitBoard belowOutlineBits = 0;
    BitBoard leftOutlineBits = 0;
    BitBoard rightOutlineBits = 0;
    BitBoard innerOutlineBits = 0;
    BitBoard aboveBoxBits = 0;
    BitBoard belowBoxBits = 0;
    BitBoard leftBoxBits = 0;
    BitBoard rightBoxBits = 0;
    std::vector<int> bestMatchCounts;

    Reshape_Bit() = default;
    explicit Reshape_Bit(const Reshape& shape);
};

// Where one candidate fits on the board, and which lines it clears there. The match, blast and coupling lists
// have one entry for each of `matchPoints`; the hit lists and `dominantScores` have one for each of
// `hitPoints`.
struct MatchInfo {
    AlgoVec2 ranges;  // the number of columns and of rows in which the shape's top left corner can lie
    int cellCount = 0;
    int boxArea = 0;

    std::vector<AlgoVec2> matchPoints;  // every placement of the shape, row by row
    // For each placement, the share of the shape's outline that is filled or off the board.
    std::vector<float> matchRates;
    // For each placement, how many cells of the shape's outline are filled or off the board.
    std::vector<int> matchCounts;
    // For each placement, the blast score: how ragged the board is with the shape on it, before lines are
    // cleared.
    std::vector<int> blastScores;
    std::vector<int> blastRests;  // for each placement, 256 minus its blast score

    std::vector<AlgoVec2> canHitPoints;  // the placements that are worth testing for completed lines
    bool dominant = false;               // whether some placement completes three lines or more

    std::vector<AlgoVec2> hitPoints;  // the placements that complete a line
    std::vector<float> hitRates;  // for each of `hitPoints`, lines completed / (width + height of the shape)
    std::vector<int> hitCounts;   // for each of `hitPoints`, the number of lines completed
    std::vector<std::vector<AlgoVec2>> hitLines;  // for each of `hitPoints`, the lines completed
    // For each of `hitPoints`, how closely the completed lines lie together.
    std::vector<float> dominantScores;

    bool canCouple = false;  // whether the shape has gaps inside its bounding box
    // For each of `matchPoints`, how many board cells in the gaps of the placed shape are filled.
    std::vector<int> couplingCounts;
    // For each of `matchPoints`, how tightly the shape fits: its coupling score divided by 4, or by 5 if the
    // shape has gaps.
    std::vector<float> couplingRates;
    // For each of `matchPoints`, how tightly the shape fits: 1 for each of its sides that is closed off, plus
    // 1.5 if all its gaps are filled.
    std::vector<float> couplingScores;

    void clear();  // resets everything, but the lists keep their memory for the next analysis
};

// Where one candidate fits on a bit board. Holds only what HitWork needs.
struct MatchInfo_Bit {
    BitBoard matchBits = 0;  // every placement of the shape, as a set in the board numbering
    BitBoard canHit = 0;     // 1 when some placement may complete a line, otherwise 0
    bool dominant = false;   // whether some placement completes three lines or more
    std::vector<std::vector<AlgoVec2>> hitLines;
    std::vector<float> dominantScores;
};

// What the analysis has found out about one board.
struct BoardInfo {
    BoardGrid board;
    int filledCount = 0;
    float filledShare = 0;  // 1 on a full board, otherwise 0
    uint64_t reserved = 0;
    std::vector<AlgoVec2> emptyCells;
    std::vector<AlgoVec2> filledCells;
    std::vector<AlgoVec2> filledOutline;
    AlgoVec2 spareFirstPoint;
    AlgoVec2 spareSecondPoint;

    std::vector<std::vector<AlgoVec2>> filledRegions;
    std::vector<std::vector<AlgoVec2>> spareRegions;
    std::vector<AlgoVec2> regionSpans;
    std::vector<AlgoVec2> regionCorners;

    std::vector<AlgoVec2> emptyCubePoints;
    std::vector<AlgoVec2> emptyCubeSizes;
    std::vector<int> emptyCubeAreas;
    std::vector<AlgoVec2> filledCubePoints;
    std::vector<AlgoVec2> filledCubeSizes;
    std::vector<int> filledCubeAreas;
    std::vector<int> spareList;

    std::vector<int> matchPointCounts;  // for each candidate, the number of its placements
    std::vector<int> hitPointCounts;    // for each candidate, the number of placements that clear lines
    std::vector<int> maxHitCounts;      // for each candidate, the most lines that one placement clears

    void clear() { *this = {}; }
};

// What the analysis has found out about one bit board. On a board that was turned by half a turn, the names
// are the wrong way round: "above" means below, and "left" means right.
struct BoardInfo_Bit {
    BitBoard board = 0;
    int filledCount = 0;
    float filledShare = 0;
    BitBoard spareBitsA = 0;
    BitBoard spareBitsB = 0;
    BitBoard outlineBits = 0;       // empty cells that have a filled neighbour
    BitBoard aboveOutlineBits = 0;  // empty cells directly above a filled one
    BitBoard belowOutlineBits = 0;
    BitBoard leftOutlineBits = 0;
    BitBoard rightOutlineBits = 0;
    // The blast score: number of pairs of neighbours of which one is filled and the other empty.
    int outlineTotal = 0;
    AlgoVec2 spareFirstPoint;
    AlgoVec2 spareSecondPoint;
    std::array<std::vector<AlgoVec2>, 14> spareLists;
};

// The boards that can be reached by placing three shapes one after another. For each board, a list of points
// tells where the shapes were placed.
struct BoardItera {
    BoardGrid board;
    std::vector<BoardGrid> startBoards;
    std::vector<std::vector<AlgoVec2>> firstPoints;
    std::vector<BoardGrid> firstBoards;
    std::vector<std::vector<AlgoVec2>> secondPoints;
    std::vector<BoardGrid> secondBoards;
    std::vector<std::vector<AlgoVec2>> thirdPoints;
    std::vector<BoardGrid> thirdBoards;

    void clear() { *this = {}; }
};

struct BoardItera_Bit {
    BitBoard board = 0;
    std::vector<BitBoard> startBoards;
    std::vector<std::vector<AlgoVec2>> firstPoints;
    std::vector<BitBoard> firstBoards;
    std::vector<std::vector<AlgoVec2>> secondPoints;
    std::vector<BitBoard> secondBoards;
    std::vector<std::vector<AlgoVec2>> thirdPoints;
    std::vector<BitBoard> thirdBoards;

    void clear() { *this = {}; }
};

struct IteraInfo {
    int64_t count = 0;
    bool fresh = true;

    void clear() { *this = {}; }
};

// How hard a triple of shapes is, measured by DyingTest::trapHardInfo. `trapHardInfo_Bit` and
// `trapHardInfo_Bit_Coup` measure it as well, but count some ways to place the shapes more than once.
struct HardLevelInfo {
    int firstCount = 0;   // number of ways to place one of the three shapes
    int secondCount = 0;  // number of ways to place two of the three shapes, one after the other
    int thirdCount = 0;   // number of ways to place all three shapes, in any order
    // How much choice the triple leaves to the player, computed from the three counts. A larger number means
    // more choice.
    int matchTotal = 0;
    // Tells which ChainKind of search has found the triple, as a number from 1. Always 1 for triples of
    // GetSuddenDeathIndex.
    int modeValue = 0;
    int cellTotal = 0;         // number of cells of all three shapes together
    int trapHardness = 0;      // 256 less the blast score of the least ragged board that the triple can reach
    float cellTotalValue = 0;  // `cellTotal` as a float, for the ordering CompareFunc::compareSurvive

    void clear();  // resets everything but `trapHardness`
};

// The boards on which a triple of shapes can end, whatever the order in which the shapes are placed.
struct CoupLevelInfo {
    std::vector<int> triple;
    std::vector<BitBoard> finalBoards;
    std::vector<int> finalBlastScores;
    float averageBlast = 0;

    void clear() { *this = {}; }
};

// The answer of a search: three candidates and their placements. The empty solution means that nothing was
// found.
struct AlgoSolution {
    int time = 0;              // how long the search took, in milliseconds
    std::vector<int> indices;  // positions of the three shapes in the candidate list, in the order of dealing
    std::vector<engine::Vec2> points;  // the placements in `algoPoints`, converted for the screens
    // The placement of each shape. A search first writes the board cell of the shape's top left corner.
    // `DataProcess::processPointOffset` turns it into the offset that moves the shape's original cells to the
    // board.
    std::vector<AlgoVec2> algoPoints;
    HardLevelInfo hardLevel;
    CoupLevelInfo coupLevel;

    bool solvable() const { return indices.size() == 3; }
    void convAlgoToVec2();  // appends `algoPoints` to `points`
    void clear();           // empties everything but `hardLevel.trapHardness`
};

// The board and the candidates for a new search. The two lists belong to the caller and must exist until the
// search has ended.
struct BaseSolution {
    BoardGrid board;  // -1 is empty, everything else is filled
    const std::vector<std::vector<engine::Vec2>>* candidateCells = nullptr;  // the cells of each candidate
    // The weight of each candidate: the larger, the more often GetTemplateIndex picks the candidate. Other
    // searches ignore the weights.
    const std::vector<int>* candidateWeights = nullptr;
};
