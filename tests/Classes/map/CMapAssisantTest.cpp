/*
 * Checks the geometry, the cell storage and the searches of a grid map. Small tables and grids
 * written as digit texts go in, and positions, directions, runs, floods and paths come out to be
 * compared with worked results. A cell is a Vec2 of column and row with row 0 at the top, while
 * pixel y grows upwards, so a larger row has a smaller pixel y. The geometry tests repeat their
 * checks for several map orientations, and the walking and searching tests pin the exact order in
 * which cells are returned.
 */
#include "Classes/map/CMapAssisant.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>

using engine::Size;
using engine::Vec2;

namespace engine {
void PrintTo(Vec2 point, std::ostream* out) {
    *out << "(" << point.x << ", " << point.y << ")";
}
}  // namespace engine

namespace {

// A map that is set up on construction, so a test can declare it const and state just the
// orientation, the sizes and the number of directions.
struct Map : CMapAssisant {
    Map(int orientation, Size cells, Size tile, bool eightDir = false) {
        setUpWithUserMap({.mapSz = cells,
                          .tileSz = tile,
                          .mapOrientation = orientation,
                          .eightDir = eightDir,
                          .mapOffset = {},
                          .containerSz = {},
                          .containerOffset = {}});
    }

    // One text a row, one digit a cell.
    void fill(const std::vector<std::string>& rows) {
        // Takes digits alone, as the value stored is the distance from '0'. "1922" puts 9 into
        // cell (1, 0). Cells beyond the given rows keep what they had.
        for (size_t y = 0; y < rows.size(); ++y)
            for (size_t x = 0; x < rows[y].size(); ++x)
                setTileGidAt({static_cast<float>(x), static_cast<float>(y)}, rows[y][x] - '0');
    }
};

using Cells = std::vector<Vec2>;
using Lines = std::vector<Cells>;

// Turns the callbacks of a walk into nested lists, one list a line, so that a whole walk can be
// compared at once.
Lines walked(const CMapAssisant& map, eDir dir, bool reverse = false, bool zigzag = false, int start = 0,
             bool firstOnly = false) {
    Lines lines;
    map.travelAtDir(
        dir,
        [&lines](Vec2 cell, int line) {
            // Relies on line numbers that start at 0 and do not go back: a skipped number would
            // show up as an empty line, and a smaller one would cut off lines already collected.
            lines.resize(static_cast<size_t>(line) + 1);
            lines.back().push_back(cell);
            return false;
        },
        reverse, zigzag, start, firstOnly);
    return lines;
}

}  // namespace

TEST(CMapAssisant, PlacesCellsInPixels) {
    // Positions are the top left corner of a cell's box. On the hexagon map in columns a column is
    // 48 pixels from the next, so the width is 64 + 4 * 48 = 256, and odd columns hang half a tile
    // lower: cell (1, 0) is at 224 - 28 = 196. In rows the same holds with 42 pixels a row, 56 + 3
    // * 42 = 182, and odd rows moved right by 32.
    const struct {
        int orientation;
        Size cells, tile;
        int width, height;
        Vec2 cell, position;
    } cases[] = {
        {eMapOrth, {8, 8}, {74, 74}, 592, 592, {0, 0}, {0, 592}},
        {eMapOrth, {8, 8}, {74, 74}, 592, 592, {7, 7}, {518, 74}},
        {eMapHexCol, {5, 4}, {64, 56}, 256, 224, {1, 0}, {48, 196}},
        {eMapHexCol, {5, 4}, {64, 56}, 256, 224, {2, 3}, {96, 56}},
        {eMapHexRow, {5, 4}, {64, 56}, 320, 182, {2, 1}, {160, 140}},
        {eMapIso, {4, 4}, {64, 56}, 256, 224, {0, 0}, {-32, 224}},
        {eMapIso, {4, 4}, {64, 56}, 256, 224, {1, 0}, {0, 196}},
    };
    for (const auto& [orientation, cells, tile, width, height, cell, position] : cases) {
        const Map map(orientation, cells, tile);
        EXPECT_EQ(map.getMapWidthPx(), width) << orientation;
        EXPECT_EQ(map.getMapHeightPx(), height) << orientation;
        EXPECT_EQ(map.positionAt(cell), position) << orientation;
    }

    Map map(eMapOrth, {8, 8}, {74, 74});
    // Half a tile in from the corner (0, 592): 0 + 37 and 592 - 37.
    EXPECT_EQ(map.positionAtAnchor({0, 0}, eAnchorCenter), Vec2(37, 555));
    // Pixels outside the map are not clamped to it: one pixel to the left gives column -1, and 10
    // pixels above the bottom is still row 7.
    EXPECT_EQ(map.tposAt({-1, 10}), Vec2(-1, 7));
    map.setUpWithUserMap({.mapSz = {8, 8},
                          .tileSz = {74, 74},
                          .mapOffset = {3, 3},
                          .containerSz = {600, 800},
                          .containerOffset = {0, 10}});
    // The map is centred in its container and then moved by the container's offset: (600 - 592) /
    // 2 = 4 and (800 - 592) / 2 + 10 = 114. The map offset of (3, 3) does not enter the result.
    EXPECT_EQ(map.getMapOffset(), Vec2(4, 114));
}

// Every pixel well inside a cell's outline belongs to the cell, on every kind of map.
TEST(CMapAssisant, FindsTheCellUnderAPixel) {
    for (const int orientation : {eMapOrth, eMapHexCol, eMapIso, eMapHexRow}) {
        const Map map(orientation, {5, 4}, {64, 56});
        for (float y = 0; y < 4; ++y)
            for (float x = 0; x < 5; ++x) {
                const Vec2 cell(x, y), center = map.positionAtAnchor(cell, eAnchorCenter);
                EXPECT_EQ(map.tposAt(center), cell) << orientation;
                // Going 0.8 of the way from the centre keeps the point off the outline, where two
                // cells meet and either could be the answer. A point 32 pixels out is tested at
                // 25.6.
                for (const CMapAssisant::Segment& side : map.getValidDirsAndBoard(cell).second)
                    EXPECT_EQ(map.tposAt(center + (side[0] - center) * 0.8f), cell) << orientation;
            }
    }
}

TEST(CMapAssisant, KnowsNeighboursAndTheWayToThem) {
    for (const int orientation : {eMapOrth, eMapHexCol, eMapIso, eMapHexRow}) {
        const Map map(orientation, {7, 7}, {64, 56}, true);
        const std::vector<eDir> dirs = map.getMapDirArr();
        // Hexagons have six directions even though eight are asked for.
        EXPECT_EQ(dirs.size(), orientation == eMapOrth || orientation == eMapIso ? 8u : 6u);
        // One cell with even and one with odd coordinates, because the neighbours of a hexagon
        // depend on that. With hexagons in columns, the upper right neighbour of (2, 2) is (3, 1),
        // but that of (3, 3) is (4, 3).
        for (const Vec2 cell : {Vec2(2, 2), Vec2(3, 3)}) {
            Cells neighbours;
            for (const eDir dir : dirs) {
                const Vec2 next = map.tposAtTpos(cell, dir);
                neighbours.push_back(next - cell);
                EXPECT_EQ(map.dirBetweenTpos(cell, next), dir) << orientation;
                EXPECT_EQ(map.tposAtTpos(next, gDirOp[dir]), cell) << orientation;
                const Vec2 way = map.positionAt(next) - map.positionAt(cell);
                // The pixel step of a direction must be the same from both cells, whichever column
                // or row they are in.
                EXPECT_EQ(map.distanceByDir(dir), way) << orientation << " " << dir;
                if (orientation != eMapOrth) {
                    EXPECT_EQ(map.dirFromDistance(way), dir) << orientation;
                }
                if (orientation != eMapIso) {
                    // The target comes first and the origin second here, the other way round than
                    // in dirBetweenTpos.
                    EXPECT_EQ(map.dirBetweenPos(map.positionAt(next), map.positionAt(cell)), dir)
                        << orientation;
                }
            }
            Cells around = map.getAroundTposesOffsetArr(cell, false);
            // Orders by row and then by column, so that the comparison does not depend on the
            // order in which either list was built.
            const auto before = [](Vec2 a, Vec2 b) { return a.y != b.y ? a.y < b.y : a.x < b.x; };
            std::ranges::sort(around, before);
            std::ranges::sort(neighbours, before);
            EXPECT_EQ(around, neighbours) << orientation;
        }
    }

    const Map square(eMapOrth, {7, 7}, {64, 64});
    // Two values stand for no direction. The same cell and a cell two columns to the left give
    // UNKNOWN_DIR, while two columns to the right gives eDirNone, so callers have to expect both.
    EXPECT_EQ(square.dirBetweenTpos({3, 3}, {3, 3}), UNKNOWN_DIR);
    EXPECT_EQ(square.dirBetweenTpos({3, 3}, {1, 3}), UNKNOWN_DIR);
    EXPECT_EQ(square.dirBetweenTpos({3, 3}, {5, 3}), eDirNone);
    EXPECT_EQ(square.dirFromDistance({}), eDirNone);
    EXPECT_EQ(square.getMapDirArr().size(), 4u);
    // With true the diagonal cells are included, although this map itself has four directions.
    EXPECT_EQ(square.getAroundTposesOffsetArr({3, 3}, true).size(), 8u);
    const Map hexagons(eMapHexCol, {7, 7}, {64, 56});
    EXPECT_EQ(hexagons.dirBetweenTpos({2, 2}, {3, 3}), eDirNone);
}

TEST(CMapAssisant, TurnsAnglesIntoDirections) {
    // Each pair of angles sits on both sides of a border between directions, in degrees counted
    // from the right towards up. With eight directions the border is at 22.5. With four, a border
    // angle belongs to the direction that begins there: 45 is up and 315 is right.
    const struct {
        int orientation;
        Size tile;
        bool eight;
        float angle;
        eDir dir;
    } cases[] = {
        {eMapOrth, {64, 64}, true, 22, eDirRight},      {eMapOrth, {64, 64}, true, 23, eDirUpRight},
        {eMapOrth, {64, 64}, false, 44, eDirRight},     {eMapOrth, {64, 64}, false, 45, eDirUp},
        {eMapOrth, {64, 64}, false, 314, eDirDown},     {eMapOrth, {64, 64}, false, 315, eDirRight},
        {eMapIso, {64, 32}, false, 18, eDirRight},      {eMapIso, {64, 32}, false, 19, eDirUp},
        {eMapHexCol, {64, 56}, false, 59, eDirUpRight}, {eMapHexCol, {64, 56}, false, 60, eDirUp},
        {eMapHexRow, {64, 56}, false, 29, eDirRight},   {eMapHexRow, {64, 56}, false, 330, eDirRight},
    };
    for (const auto& [orientation, tile, eight, angle, dir] : cases) {
        const Map map(orientation, {4, 4}, tile, eight);
        EXPECT_EQ(map.dirFromVector({angle, 1}), dir) << orientation << " " << angle;
        if (orientation == eMapOrth) {
            // The free function of the same name knows no map and has to agree with the orthogonal
            // one.
            EXPECT_EQ(dirFromVector({angle, 1}, eight), dir);
        }
    }
}

TEST(CMapAssisant, IsEmptyAgainAfterEachSetUp) {
    Map map(eMapOrth, {3, 2}, {10, 10});
    map.setTileGidAt({2, 1}, 7);
    map.setPassTid(7);
    EXPECT_TRUE(map.canPassAt({2, 1}));
    EXPECT_EQ(map.tileGidAtDir({2, 0}, eDirDown), 7);

    map.setUpWithUserMap({.mapSz = {3, 2},
                          .tileSz = {10, 10},
                          .defValue = -1,
                          .mapOffset = {},
                          .containerSz = {},
                          .containerOffset = {}});
    // The outer list holds the rows: two rows of three cells, each with the new default value. The
    // 7 stored before is gone.
    EXPECT_EQ(map.getGidLayer(), (std::vector<std::vector<int>>(2, {-1, -1, -1})));
    map.setTileGidAt({0, 0}, 1);
    // 1 is passable although setPassTid named 7 before this set up and nothing was named since.
    // The default -1 is not passable.
    EXPECT_TRUE(map.canPassAt({0, 0}));
    EXPECT_FALSE(map.canPassAt({2, 1}));
}

TEST(CMapAssisant, WalksLineByLine) {
    const Map map(eMapOrth, {3, 2}, {10, 10});
    EXPECT_EQ(walked(map, eDirLeft), (Lines{{{0, 0}, {1, 0}, {2, 0}}, {{0, 1}, {1, 1}, {2, 1}}}));
    EXPECT_EQ(walked(map, eDirLeft, false, true),
              (Lines{{{0, 0}, {1, 0}, {2, 0}}, {{2, 1}, {1, 1}, {0, 1}}}));
    // Reversing changes the order of the lines, not that of the cells within a line.
    EXPECT_EQ(walked(map, eDirLeft, true), (Lines{{{0, 1}, {1, 1}, {2, 1}}, {{0, 0}, {1, 0}, {2, 0}}}));
    EXPECT_EQ(walked(map, eDirLeft, false, false, 1), (Lines{{{0, 1}, {1, 1}, {2, 1}}}));
    EXPECT_EQ(walked(map, eDirLeft, false, false, 0, true), (Lines{{{0, 0}}, {{0, 1}}}));
    EXPECT_EQ(walked(map, eDirUp), (Lines{{{2, 0}, {2, 1}}, {{1, 0}, {1, 1}}, {{0, 0}, {0, 1}}}));
    // Diagonals run down to the right, beginning at the upper right corner. The starts go along
    // the top edge and then down the left one.
    EXPECT_EQ(walked(map, eDirUpLeft), (Lines{{{2, 0}}, {{1, 0}, {2, 1}}, {{0, 0}, {1, 1}}, {{0, 1}}}));
    // One start cell for each diagonal, 3 + 2 - 1 = 4, taken along two edges of the map.
    EXPECT_EQ(map.getTravelDirMap()[eDirUpRight], (Cells{{2, 1}, {2, 0}, {1, 0}, {0, 0}}));
    EXPECT_EQ(map.getTravelDirMap()[eDirDownLeft], (Cells{{0, 0}, {0, 1}, {1, 1}, {2, 1}}));
    EXPECT_EQ(map.getTravelDirMap()[eDirDownRight], (Cells{{0, 1}, {1, 1}, {2, 1}, {2, 0}}));

    // Slanted lines of hexagons cross.
    const Map hexagons(eMapHexCol, {3, 2}, {64, 56});
    // (1, 0) and (2, 1) are reached from two starts, so six cells give eight visits. Code that
    // counts or changes cells during such a walk has to allow for repeats.
    EXPECT_EQ(walked(hexagons, eDirUpLeft),
              (Lines{{{2, 0}}, {{1, 0}, {2, 1}}, {{0, 0}, {1, 0}, {2, 1}}, {{0, 1}, {1, 1}}}));

    int visits = 0;
    // Returning true from the callback ends the walk at once, and returning false carries on.
    map.travelAtDir(eDirLeft, [&visits](Vec2, int) { return ++visits == 1; });
    EXPECT_EQ(visits, 1);
    Cells shuffled;
    map.travelRandom([&shuffled](Vec2 cell) {
        shuffled.push_back(cell);
        return false;
    });
    EXPECT_EQ(shuffled.size(), 6u);
    // Six visits with each of the six cells found once make a permutation, whatever the order was.
    for (const Cells& line : walked(map, eDirLeft))
        for (const Vec2 cell : line) EXPECT_EQ(std::ranges::count(shuffled, cell), 1);
}

TEST(CMapAssisant, FindsRunsOfEqualValues) {
    // Values in breaks end a run, values in wild match their neighbours, and excluded cells end a
    // run whatever they hold. In "1922" the 9 joins the two 2s to a run of three, while 1 and 9
    // alone would be too short.
    const struct {
        std::string row;
        std::vector<int> breaks, wild;
        Cells excluded;
        Lines runs;
    } cases[] = {
        {"11122", {}, {}, {}, {{{0, 0}, {1, 0}, {2, 0}}}},
        {"1922", {}, {9}, {}, {{{1, 0}, {2, 0}, {3, 0}}}},
        {"11912", {}, {9}, {}, {{{0, 0}, {1, 0}, {2, 0}, {3, 0}}}},
        {"11011", {0}, {}, {}, {}},
        {"11111", {}, {}, {{3, 0}}, {{{0, 0}, {1, 0}, {2, 0}}}},
        // A wild cell that is excluded ends the way back as well.
        {"99955", {}, {9}, {{1, 0}}, {{{2, 0}, {3, 0}, {4, 0}}}},
    };
    for (const auto& [row, breaks, wild, excluded, runs] : cases) {
        Map map(eMapOrth, {static_cast<float>(row.size()), 1}, {10, 10});
        map.fill({row});
        EXPECT_EQ(map.sameValueOnOneLine(3, breaks, false, excluded, wild), runs) << row;
    }

    Map map(eMapOrth, {3, 3}, {10, 10});
    map.fill({"123", "212", "321"});
    EXPECT_TRUE(map.sameValueOnOneLine(3, {}, false, {}, {}).empty());
    // Just the diagonal of 1s qualifies. The other one reads 3, 1, 3.
    EXPECT_EQ(map.sameValueOnOneLine(3, {}, true, {}, {}), (Lines{{{0, 0}, {1, 1}, {2, 2}}}));
}

TEST(CMapAssisant, FloodsFromACell) {
    Map map(eMapOrth, {3, 3}, {10, 10});
    map.fill({"555", "505", "555"});
    const auto flood = [&map](const Cells& excluded) {
        std::vector<std::array<int, 3>> found;
        for (const SameValueHit hit : map.searchSameValuePos({0, 0}, excluded, std::equal_to<>(), false))
            found.push_back({static_cast<int>(hit.x), static_cast<int>(hit.y), hit.order});
        return found;
    };
    // The third number counts the cells as they are found and is not a distance: (2, 0) and (0, 2)
    // are both two steps away but have 2 and 3. The start itself comes first with 0.
    EXPECT_EQ(flood({}),
              (std::vector<std::array<int, 3>>{
                  {0, 0, 0}, {1, 0, 1}, {0, 1, 1}, {2, 0, 2}, {0, 2, 3}, {2, 1, 4}, {1, 2, 5}, {2, 2, 6}}));
    // With both ways round closed, (0, 1) is the last cell reached. It touches (1, 2) at a corner,
    // which does not connect them.
    EXPECT_EQ(flood({{1, 0}, {0, 2}}), (std::vector<std::array<int, 3>>{{0, 0, 0}, {0, 1, 1}}));
}

TEST(CMapAssisant, FindsAShortestPath) {
    Map map(eMapOrth, {3, 3}, {10, 10});
    map.fill({"111", "111", "111"});
    // A path leaves out the start and includes the target. Several paths of four steps exist, and
    // the test pins the one that goes right first.
    EXPECT_EQ(map.getPathToTpos({0, 0}, {2, 2}), (Cells{{1, 0}, {2, 0}, {2, 1}, {2, 2}}));
    EXPECT_TRUE(map.getPathToTpos({1, 1}, {1, 1}).empty());
    map.fill({"010", "011", "011"});
    // The start holds 0, which blocks elsewhere, yet a path leads out of it.
    EXPECT_EQ(map.getPathToTpos({0, 0}, {2, 1}), (Cells{{1, 0}, {1, 1}, {2, 1}}));
    map.fill({"101", "001", "111"});
    // Both neighbours of the start are blocked. An empty path thus means either no way or already
    // there.
    EXPECT_TRUE(map.getPathToTpos({0, 0}, {2, 2}).empty());
}
