#include "Classes/analysis/HitWork.h"

#include <cmath>
#include <iterator>
#include <set>

#include "Classes/analysis/BoardProcess.h"
#include "Classes/analysis/MatchForTest.h"

namespace {

// Splits the lines into runs of neighbours and returns the sum of the squared lengths of all runs, or 0 for
// fewer than two lines. `more` is added to the length of the first run.
int squaredRuns(const std::set<int>& lines, int more) {
    if (lines.size() < 2) return 0;
    int total = 0, run = 1 + more;
    for (auto line = std::next(lines.begin()); line != lines.end(); ++line) {
        if (*line - *std::prev(line) == 1) {
            ++run;
        } else {
            total += run * run;
            run = 1;
        }
    }
    return total + run * run;
}

// Returns how closely the lines lie together: three neighbouring lines score higher than three separate ones.
// Rows and columns are scored separately; a single column lengthens the first run of rows by 1.
float dominanceScore(const std::vector<AlgoVec2>& lines) {
    std::set<int> columns, rows;
    for (const AlgoVec2 line : lines) line.x == -1 ? rows.insert(line.y) : columns.insert(line.x);
    const int total = squaredRuns(columns, 0) + squaredRuns(rows, columns.size() == 1);
    return static_cast<float>(std::sqrt(static_cast<double>(total)));
}

template <class Info>
void scoreHits(const std::vector<Reshape>& shapes, std::vector<Info>& infos) {
    for (size_t i = 0; i < shapes.size(); ++i) {
        Info& info = infos[i];
        info.dominant = false;
        info.dominantScores.clear();
        for (const std::vector<AlgoVec2>& lines : info.hitLines) {
            if (lines.size() > 2) info.dominant = true;
            info.dominantScores.push_back(dominanceScore(lines));
        }
    }
}

}  // namespace

void HitWork::canHitShape(std::vector<MatchInfo>& infos) {
    // Holds 1 for each position at which the shape fits. A border of zeros around all positions gives each of
    // them four neighbours.
    std::vector<char> placements;
    for (MatchInfo& info : infos) {
        if (info.matchPoints.empty()) continue;
        const int stride = info.ranges.x + 2;
        const auto number = [stride](AlgoVec2 p) { return p.x + 1 + (p.y + 1) * stride; };
        placements.assign(stride * (info.ranges.y + 2), 0);
        for (const AlgoVec2 point : info.matchPoints) placements[number(point)] = 1;
        for (const AlgoVec2 point : info.matchPoints) {
            const char* here = &placements[number(point)];
            if (!((here[-1] || here[1]) && (here[-stride] || here[stride])))
                info.canHitPoints.push_back(point);
        }
    }
}

void HitWork::canHitShape(std::vector<MatchInfo_Bit>& infos) {
    const BoardMasks& masks = boardMasks();
    for (MatchInfo_Bit& info : infos) {
        const BitBoard all = info.matchBits;
        const BitBoard beside = (all & ~masks.right) << 1 | (all & ~masks.left) >> 1;
        const BitBoard over = moved(all, masks.width) | moved(all, -masks.width);
        info.canHit = (all & ~beside) != 0 || (all & ~over) != 0;
    }
}

void HitWork::oneHitMatch(const BoardGrid& board, const Reshape& shape, MatchInfo& info) {
    BoardGrid after;
    std::vector<AlgoVec2> lines;
    for (const AlgoVec2 point : info.canHitPoints) {
        BoardProcess::setBlockOnBoardOnePointNoHit(shape, board, after, point);
        lines.clear();
        if (!MatchForTest::hitTest(point.x, point.y, after, shape, lines)) continue;
        info.hitPoints.push_back(point);
        info.hitRates.push_back(static_cast<float>(lines.size()) /
                                static_cast<float>(shape.size.x + shape.size.y));
        info.hitCounts.push_back(static_cast<int>(lines.size()));
        info.hitLines.push_back(lines);
    }
}

void HitWork::allHitMatch(const BoardGrid& board, const std::vector<Reshape>& shapes,
                          std::vector<MatchInfo>& infos) {
    for (size_t i = 0; i < shapes.size(); ++i) oneHitMatch(board, shapes[i], infos[i]);
}

void HitWork::dominantMatch(const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos) {
    scoreHits(shapes, infos);
}

void HitWork::dominantMatch(const std::vector<Reshape>& shapes, std::vector<MatchInfo_Bit>& infos) {
    scoreHits(shapes, infos);
}
