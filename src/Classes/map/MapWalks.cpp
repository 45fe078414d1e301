// Visits the cells of a map in different orders, and searches them.

#include <algorithm>
#include <cassert>
#include <optional>

#include "Classes/map/CMapAssisant.h"
#include "Classes/map/VecSample.h"

using engine::Vec2;

namespace {

template <class T>
bool contains(const std::vector<T>& list, const T& item) {
    return std::ranges::find(list, item) != list.end();
}

}  // namespace

void CMapAssisant::_buildTravelInfo() {
    const float lastColumn = static_cast<float>(mapCols - 1), lastRow = static_cast<float>(mapRows - 1);
    std::vector<Vec2> top, right, bottom, left;
    for (float i = 0; i <= lastColumn; ++i) {
        top.emplace_back(lastColumn - i, 0.f);
        bottom.emplace_back(i, lastRow);
    }
    for (float i = 0; i <= lastRow; ++i) {
        right.emplace_back(lastColumn, lastRow - i);
        left.emplace_back(0.f, i);
    }
    // Joins two edges that meet. Their common corner counts only once.
    const auto joined = [](std::vector<Vec2> edge, const std::vector<Vec2>& next) {
        if (!next.empty()) edge.insert(edge.end(), next.begin() + 1, next.end());
        return edge;
    };
    travelDirMap = {top,
                    right,
                    bottom,
                    left,
                    joined(top, left),
                    joined(right, top),
                    joined(left, bottom),
                    joined(bottom, right)};
}

void CMapAssisant::travelAtDir(eDir dir, const LineVisitor& visitor, bool reverse, bool zigzag,
                               int startIndex, bool firstOnly) const {
    assert(dir >= eDirUp && dir <= eDirDownRight);
    std::vector<Vec2> starts = travelDirMap[dir];
    if (reverse) std::ranges::reverse(starts);
    std::vector<bool> visited(mapCols * mapRows);
    int line = 0;
    for (size_t i = static_cast<size_t>(startIndex); i < starts.size(); ++i) {
        // On hexagons an earlier line may have gone through this cell already.
        if (visited[indexFromLoc(starts[i], mapCols)]) continue;
        std::vector<Vec2> cells;
        for (Vec2 cell = starts[i]; beValidLoc(cell); cell = tposAtTpos(cell, gDirOp[dir])) {
            cells.push_back(cell);
            if (firstOnly) break;
        }
        if (zigzag && line % 2 == 1) std::ranges::reverse(cells);
        for (const Vec2 cell : cells) {
            if (visitor(cell, line)) return;
            visited[indexFromLoc(cell, mapCols)] = true;
        }
        ++line;
    }
}

void CMapAssisant::travelRandom(const std::function<bool(Vec2)>& visitor) const {
    std::vector<Vec2> cells;
    for (int y = 0; y < mapRows; ++y)
        for (int x = 0; x < mapCols; ++x) cells.emplace_back(static_cast<float>(x), static_cast<float>(y));
    shuffleByTime(cells);
    for (const Vec2 cell : cells)
        if (visitor(cell)) return;
}

std::vector<std::vector<Vec2>> CMapAssisant::sameValueOnOneLine(int minimum,
                                                                const std::vector<int>& breakValues,
                                                                bool diagonals,
                                                                const std::vector<Vec2>& excluded,
                                                                const std::vector<int>& wildValues) const {
    std::vector<eDir> dirs = {eDirDown, eDirLeft};
    if (mapOrientation == eMapHexRow)
        dirs = {eDirRight, eDirUpRight, eDirDownRight};
    else if (mapOrientation == eMapHexCol)
        dirs = {eDirDown, eDirUpRight, eDirDownRight};
    else if (eightDir || diagonals)
        dirs.insert(dirs.end(), {eDirUpLeft, eDirDownLeft});

    std::vector<std::vector<Vec2>> runs;
    std::vector<Vec2> run;
    const auto closeRun = [&] {
        if (run.size() >= static_cast<size_t>(std::max(minimum, 0))) runs.push_back(run);
        run.clear();
    };
    const auto isWild = [&](int value) { return contains(wildValues, value); };
    const auto endsRun = [&](Vec2 cell) {
        return contains(excluded, cell) || contains(breakValues, tileGidAt(cell));
    };

    for (const eDir dir : dirs)
        for (const Vec2 start : travelDirMap[dir]) {
            // The value that the cells in `run` share, apart from wild cells. Empty or a wild value while
            // `run` has only wild cells.
            std::optional<int> current;
            for (Vec2 cell = start; beValidLoc(cell); cell = tposAtTpos(cell, gDirOp[dir])) {
                const int value = tileGidAt(cell);
                if (endsRun(cell)) {
                    closeRun();
                    current.reset();
                } else if (value == current || (current && isWild(*current)) || isWild(value)) {
                    run.push_back(cell);
                    if (!isWild(value)) current = value;
                } else {
                    // A new series of equal cells begins here. If the series before it is too short to be
                    // returned, the wild cells between the two belong to the new series, too.
                    if (run.size() < static_cast<size_t>(std::max(minimum, 0)))
                        for (Vec2 before = tposAtTpos(cell, dir);
                             beValidLoc(before) && isWild(tileGidAt(before)) && !endsRun(before);
                             before = tposAtTpos(before, dir))
                            cell = before;
                    closeRun();
                    run = {cell};
                    current = tileGidAt(cell);
                }
            }
            closeRun();
        }
    return runs;
}

std::vector<SameValueHit> CMapAssisant::searchSameValuePos(Vec2 start, const std::vector<Vec2>& excluded,
                                                           const ValueMatch& matches, bool shuffle) const {
    const int startValue = tileGidAt(start);
    std::vector<bool> visited(mapCols * mapRows);
    visited[indexFromLoc(start, mapCols)] = true;
    std::vector<SameValueHit> hits = {{start.x, start.y, 0}};
    for (size_t taken = 0; taken < hits.size(); ++taken) {
        const Vec2 cell(hits[taken].x, hits[taken].y);
        std::vector<Vec2> offsets = getAroundTposesOffsetArr(cell, false);
        if (shuffle) shuffleByTime(offsets);
        for (const Vec2 offset : offsets) {
            const Vec2 next = cell + offset;
            if (contains(excluded, next) || !beValidLoc(next) || !matches(startValue, tileGidAt(next)))
                continue;
            if (visited[indexFromLoc(next, mapCols)]) continue;
            visited[indexFromLoc(next, mapCols)] = true;
            hits.push_back({next.x, next.y, static_cast<int>(taken) + 1});
        }
    }
    return hits;
}

std::vector<Vec2> CMapAssisant::getPathToTpos(Vec2 from, Vec2 to) const {
    std::vector<std::optional<Vec2>> cameFrom(mapCols * mapRows);
    cameFrom[indexFromLoc(from, mapCols)] = from;
    std::vector<Vec2> queue = {from};
    for (size_t taken = 0; taken < queue.size() && queue[taken] != to; ++taken) {
        const Vec2 cell = queue[taken];
        for (const Vec2 offset : getAroundTposesOffsetArr(cell, false)) {
            const Vec2 next = cell + offset;
            if (!beValidLoc(next) || !canPassAt(next) || cameFrom[indexFromLoc(next, mapCols)]) continue;
            cameFrom[indexFromLoc(next, mapCols)] = cell;
            queue.push_back(next);
        }
    }
    std::vector<Vec2> path;
    if (!beValidLoc(to) || !cameFrom[indexFromLoc(to, mapCols)]) return path;
    for (Vec2 cell = to; cell != from; cell = *cameFrom[indexFromLoc(cell, mapCols)]) path.push_back(cell);
    std::ranges::reverse(path);
    return path;
}
