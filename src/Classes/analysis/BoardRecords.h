#pragma once
// The records that the board analysis, the searches and the dealing layer hand each other: plain values.

#include <cstdint>
#include <vector>

#include "Classes/analysis/BitBoard.h"
#include "engine/base/Vec2.h"

// Rows from the top, cells from the left: cell (x, y) is grid[y][x]. -1 is empty, 1 is filled.
using BoardGrid = std::vector<std::vector<int>>;

// A cell of the board, or a size. A whole line is named (-1, row) or (column, -1).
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

    // Sets of cells in the board numbering. Only cells below number 64 have a code.
    BitBoard pointToUintCode() const { return pointToUintCode(*this); }
    static BitBoard pointToUintCode(AlgoVec2 point);
    static BitBoard pointToUintCode(engine::Vec2 point) { return pointToUintCode(AlgoVec2(point)); }
    static BitBoard pointsToUintCode(const std::vector<AlgoVec2>& points);
    static BitBoard pointsToUintCode(const std::vector<engine::Vec2>& points);
    static BitBoard pointsToUintCodeForOutline(const std::vector<AlgoVec2>& points);  // outline numbering
    static std::vector<AlgoVec2> unitCodeToPoints(BitBoard cells);

    void clear() { *this = {}; }
};

// Columns and rows. A grid without rows has neither.
inline AlgoVec2 sizeOf(const BoardGrid& board) {
    return board.empty() ? AlgoVec2()
                         : AlgoVec2(static_cast<int>(board[0].size()), static_cast<int>(board.size()));
}

// A candidate shape, moved so that its smallest x and y are 0.
struct Reshape {
    int index = 0;    // position in the candidate list
    int weight = 0;   // for the weighted template pick
    AlgoVec2 size;    // of the bounding box
    AlgoVec2 offset;  // what the normalisation took off: cell + offset is the cell as it was handed in
    int dispersion = 0;

    std::vector<AlgoVec2> cells;
    std::vector<AlgoVec2> outline;       // every neighbour of a cell that is none itself
    std::vector<AlgoVec2> aboveOutline;  // those directly above a cell, and so on
    std::vector<AlgoVec2> belowOutline;
    std::vector<AlgoVec2> leftOutline;
    std::vector<AlgoVec2> rightOutline;
    std::vector<AlgoVec2> innerOutline;     // those inside the bounding box
    std::vector<AlgoVec2> aboveBoxOutline;  // those above the bounding box, and so on
    std::vector<AlgoVec2> belowBoxOutline;
    std::vector<AlgoVec2> leftBoxOutline;
    std::vector<AlgoVec2> rightBoxOutline;

    // By the number of filled cells: how many placements the shape has at best on such a board.
    std::vector<int> bestMatchCounts;

    BitBoard cellCode = 0;  // board numbering; the others are in the outline numbering
    BitBoard innerOutlineCode = 0;
    BitBoard aboveBoxCode = 0;
    BitBoard belowBoxCode = 0;
    BitBoard leftBoxCode = 0;
    BitBoard rightBoxCode = 0;

    void convToBit();  // sets the six codes from the lists
    void clear();      // keeps the codes
};

// A candidate with its point lists as sets in the board numbering.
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

// How one candidate fits the board. Lists of one group run parallel.
struct MatchInfo {
    AlgoVec2 ranges;  // columns and rows at which the shape's corner can lie
    int cellCount = 0;
    int boxArea = 0;

    std::vector<AlgoVec2> matchPoints;  // every placement, row by row
    std::vector<float> matchRates;      // share of the outline that touches something
    std::vector<int> matchCounts;       // outline points on a filled cell or off the board
    std::vector<int> blastScores;       // of the board with the shape placed, no line cleared
    std::vector<int> blastRests;        // 256 - blast score

    std::vector<AlgoVec2> canHitPoints;  // the placements that may complete a line
    bool dominant = false;               // some placement completes three lines or more

    std::vector<AlgoVec2> hitPoints;  // the placements that complete a line
    std::vector<float> hitRates;      // lines completed / (width + height)
    std::vector<int> hitCounts;       // lines completed
    std::vector<std::vector<AlgoVec2>> hitLines;
    std::vector<float> dominantScores;

    bool canCouple = false;           // the shape has gaps to interlock with
    std::vector<int> couplingCounts;  // these three run parallel to matchPoints
    std::vector<float> couplingRates;
    std::vector<float> couplingScores;

    void clear();  // keeps the room of the lists, for the analysis of the next board
};

// What the line-clear filter and the dominance score need of a placement analysis on a bit board.
struct MatchInfo_Bit {
    BitBoard matchBits = 0;  // every placement, in the board numbering
    BitBoard canHit = 0;     // 1 when some placement may complete a line
    bool dominant = false;
    std::vector<std::vector<AlgoVec2>> hitLines;
    std::vector<float> dominantScores;
};

// Statistics of one board.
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

    std::vector<int> matchPointCounts;  // these three by candidate
    std::vector<int> hitPointCounts;
    std::vector<int> maxHitCounts;

    void clear() { *this = {}; }
};

// Statistics of one bit board. The sides are named for the board numbering.
struct BoardInfo_Bit {
    BitBoard board = 0;
    int filledCount = 0;
    float filledShare = 0;
    BitBoard spareBitsA = 0;
    BitBoard spareBitsB = 0;
    BitBoard outlineBits = 0;       // the four sides together
    BitBoard aboveOutlineBits = 0;  // empty cells directly above a filled one, and so on
    BitBoard belowOutlineBits = 0;
    BitBoard leftOutlineBits = 0;
    BitBoard rightOutlineBits = 0;
    int outlineTotal = 0;  // the blast score
    AlgoVec2 spareFirstPoint;
    AlgoVec2 spareSecondPoint;
    std::array<std::vector<AlgoVec2>, 14> spareLists;
};

// The boards reached by placing three shapes one after another, with the points that lead to each.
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

// How hard a triple of shapes is.
struct HardLevelInfo {
    int firstCount = 0;  // boards reached after the first shape, and so on, over all orders
    int secondCount = 0;
    int thirdCount = 0;
    int matchTotal = 0;  // the three together, less the steps at which the next shape could follow
    int modeValue = 0;   // the kind of search that found the triple
    int cellTotal = 0;   // cells of the three shapes
    int trapHardness = 0;
    float cellTotalValue = 0;

    void clear();  // keeps trapHardness
};

// Where a triple of shapes can lead.
struct CoupLevelInfo {
    std::vector<int> triple;
    std::vector<BitBoard> finalBoards;
    std::vector<int> finalBlastScores;
    float averageBlast = 0;

    void clear() { *this = {}; }
};

// The answer of a search: three candidates with their placements, or nothing.
struct AlgoSolution {
    int time = 0;              // milliseconds
    std::vector<int> indices;  // positions in the candidate list, in dealing order
    std::vector<engine::Vec2> points;
    std::vector<AlgoVec2> algoPoints;  // one for each index: where the shape's corner goes
    HardLevelInfo hardLevel;
    CoupLevelInfo coupLevel;

    bool solvable() const { return indices.size() == 3; }
    void convAlgoToVec2();  // appends algoPoints to points
    void clear();           // keeps hardLevel.trapHardness
};

// What a request for new shapes starts from. The lists belong to the caller and outlive the request.
struct BaseSolution {
    BoardGrid board;  // -1 is empty, everything else is filled
    const std::vector<std::vector<engine::Vec2>>* candidateCells = nullptr;
    const std::vector<int>* candidateWeights = nullptr;  // only the template pick reads it
};
