/*
 * Builds the level mode's shape lists from constant tables and adjusts one of them by a weight
 * file. The order in `init` matters: the grids come first, because the lists copy from them, then
 * the tables become lists, then cells and running weight sums are computed. The weight file
 * changes only `patterns4`, which is reset before each read and, when the file exists, put into
 * the order of `patternsLv`. The style list is made directly from the drawings, without names.
 */
#include "Classes/shapes/blockShapeslv.h"

#include <algorithm>
#include <cstdint>
#include <cstdio>

#include "Classes/shapes/LevelPatternTables.h"
#include "Classes/shapes/WeightText.h"
#include "_Lib/LibFile.h"
#include "engine/files/FileUtils.h"

namespace {

struct GroupWeight {
    std::string group;
    int weight = 0;
};

// Every key in the table must be in `shapes`, as `at` throws otherwise, and the orientation number
// must be below the shape's number of grids, as `[]` does not check it. `cells` stays empty and
// `weightSum` 0 until `extractPatternsLv` runs.
std::vector<patternItemLv> patternsOf(std::span<const LevelPatternRow> table, const ShapeGridMap& shapes) {
    std::vector<patternItemLv> patterns;
    for (const LevelPatternRow& row : table)
        patterns.push_back({.group = std::string(row.group),
                            .name = std::string(row.name),
                            .grid = shapes.at(std::string(row.key))[row.grid],
                            .groupId = row.groupId,
                            .weight = row.weight});
    return patterns;
}

// Returns the position of the first pattern whose `field` is this text, or the length of the list when there
// is none.
auto positionOf(const std::vector<patternItemLv>& patterns, std::string patternItemLv::*field,
                const std::string& text) {
    return std::ranges::find(patterns, text, field) - patterns.begin();
}

}  // namespace

TileTypeNames (*blockShapeslv::tileTypeNames)() = nullptr;

blockShapeslv* _blockShapeslv() {
    static blockShapeslv* catalogue = nullptr;
    if (!catalogue) {
        // Sets the pointer before `init` runs, because code that `init` calls may already ask for the
        // catalogue.
        catalogue = new blockShapeslv;
        catalogue->init();
    }
    return catalogue;
}

void blockShapeslv::init() {
    shapeGrids = gridsFromTable(SQUARE_SHAPES);
    // `merge` leaves a key that is already there untouched, so SQUARE_SHAPES wins over
    // LEVEL_SHAPES.
    shapeGrids.merge(gridsFromTable(LEVEL_SHAPES));
    patternsLv = patternsOf(PATTERNS_LV, shapeGrids);
    reset4();
    initShapes();
    initStyleLv();
}

void blockShapeslv::reset4() {
    patterns4 = patternsOf(PATTERNS_4, shapeGrids);
}

void blockShapeslv::initShapes() {
    extractPatternsLv(patternsLv);
    // During `init` this list is still empty; `initStyleLv` fills it later and computes the cells
    // itself.
    extractPatternsLv(patternsStyle);
    initForPatterns4("ShapeGenTest_block3dlevel.txt");
}

void blockShapeslv::extractPatternsLv(std::vector<patternItemLv>& patterns) {
    int weightSum = 0;
    for (patternItemLv& pattern : patterns) {
        pattern.cells = pattern2Vecs(pattern.grid, SQUARE_SHAPE_GRID);
        pattern.groupId = 1;
        weightSum += pattern.weight;
        pattern.weightSum = weightSum;
    }
}

int blockShapeslv::initForPatterns4(const std::string& path) {
    reset4();
    if (!engine::FileUtils::getInstance()->fileExists(path)) return 0;
    test();

    int score = 0;
    std::vector<GroupWeight> groups;
    for (const std::string& line : LibFile::readLineByLine(path)) {
        const std::vector<std::string> pieces = LibFile::splitStr(line, ':');
        if (pieces.size() < 2) continue;
        if (pieces[0] == "Score")
            score = readNumber(pieces[1]);
        else
            groups.push_back({pieces[0], readNumber(pieces[1])});
    }
    // Groups that `patterns4` lacks go to the end. The sort is stable, so of two lines for one
    // group the later one in the file still takes effect last.
    std::ranges::stable_sort(groups, {}, [&](const GroupWeight& group) {
        return positionOf(patterns4, &patternItemLv::group, group.group);
    });
    for (const GroupWeight& group : groups) {
        std::printf("block3dShapes %s\n", group.group.c_str());
        const int size = static_cast<int>(std::ranges::count(patterns4, group.group, &patternItemLv::group));
        // For "B: 10" there are two patterns, so each gets 4 * 10 / 2 = 20. With an unknown group
        // `size` is 0, but no pattern matches and the division is never reached.
        for (patternItemLv& pattern : patterns4)
            if (pattern.group == group.group) pattern.weight = 4 * group.weight / size;
    }

    // X1 and X2 are not in `patternsLv`, so both get its length, 31, as their position and end up
    // last. The sums are computed after this sort, because they depend on the order.
    std::ranges::stable_sort(patterns4, {}, [&](const patternItemLv& pattern) {
        return positionOf(patternsLv, &patternItemLv::name, pattern.name);
    });
    extractPatternsLv(patterns4);
    for (const patternItemLv& pattern : patterns4)
        std::printf("block3dShapes %s %d %d\n", pattern.name.c_str(), pattern.weight, pattern.weightSum);
    return score;
}

void blockShapeslv::test() const {
    const auto compare = [](const std::vector<patternItemLv>& list, const std::vector<patternItemLv>& other,
                            const char* word) {
        for (const patternItemLv& pattern : list) {
            const bool found = std::ranges::find(other, pattern.name, &patternItemLv::name) != other.end();
            std::printf("block3dShapes %s%s %s\n", found ? "" : "not ", word, pattern.name.c_str());
        }
    };
    compare(patternsLv, patterns4, "find");
    compare(patterns4, patternsLv, "find2");
}

void blockShapeslv::initStyleLv() {
    if (tileTypeNames) {
        const TileTypeNames tables = tileTypeNames();
        // `emplace` keeps an existing entry: when two numbers share a new name, the lower one
        // stays, as the map is walked in ascending order.
        for (const auto& [type, name] : tables.names) tables.types.emplace(name, type);
    }

    const auto add = [&](std::string_view drawing) {
        const ShapeGrid grid = gridFromDrawing(drawing);
        patternsStyle.push_back(
            {.grid = grid, .groupId = 11, .weight = 10, .cells = pattern2Vecs(grid, SQUARE_SHAPE_GRID)});
    };
    for (const ShapeRow& shape : SQUARE_SHAPES)
        for (const std::string_view drawing : shape.grids)
            if (!drawing.empty()) add(drawing);
    for (const std::string_view drawing : STYLE_EXTRAS) add(drawing);
}
