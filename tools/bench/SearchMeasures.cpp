// Measures the searches for the next three shapes, on boards from games under way.

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <fstream>

#include <malloc.h>

#include "Bench.h"
#include "Classes/analysis/Board64.h"
#include "Classes/analysis/BoardMatch.h"
#include "Classes/search/BlockAlgo.h"
#include "Classes/search/FillingTest.h"
#include "PlayedBoards.h"
#include "engine/base/Random.h"

namespace {

using Infos = std::vector<MatchInfo>;

using TripleTest = int64_t(const Triple& triple, const BoardGrid& board, const Infos& infos);

struct Kind {
    const char* name;
    AlgoSolution (*search)(GetSolution& searches, const BoardGrid& board, const Shapes& shapes, Infos& infos,
                           int round);
    // The test that the search makes of each triple it tries. Null for a search that builds a single triple.
    TripleTest* test = nullptr;
    bool takesWholeBudget = false;
};

const std::atomic<bool> RUNNING = false;

int64_t deathTest(const Triple& triple, const BoardGrid& board, const Infos& infos) {
    return DeathTest::deathTest(triple, board, shapes(), infos);
}

int64_t dyingTest(const Triple& triple, const BoardGrid& board, const Infos& infos) {
    std::vector<AlgoVec2> anchors;
    return DyingTest::dyingTest_Bit(triple, anchors, board, shapes(), infos);
}

int64_t trapTest(const Triple& triple, const BoardGrid& board, const Infos& infos) {
    HardLevelInfo info;
    DyingTest::trapHardInfo_Bit(triple, info, board, shapes(), infos, 3);
    return info.matchTotal;
}

int64_t trapCouplingTest(const Triple& triple, const BoardGrid& board, const Infos& infos) {
    HardLevelInfo info;
    DyingTest::trapHardInfo_Bit_Coup(triple, info, board, shapes(), infos, 3);
    return info.trapHardness;
}

int64_t livingTest(const Triple& triple, const BoardGrid& board, const Infos& infos) {
    return LivingTest::livingTest_Bit(triple, board, shapes(), infos, RUNNING);
}

int64_t fillingTest(const Triple& triple, const BoardGrid& board, const Infos& infos) {
    const auto scores = FillingTest::fillingTest(triple, board, shapes(), infos, RUNNING).finalBlastScores;
    return std::accumulate(scores.begin(), scores.end(), int64_t{0});
}

constexpr double BUDGET = 300;  // milliseconds that searches with `takesWholeBudget` have

// All searches. If a search has several conditions, `round` chooses one, so that all get their turn.
const Kind KINDS[] = {
    {"template", [](GetSolution& s, const BoardGrid& board, const Shapes& shapes, Infos& infos,
                    int round) { return s.templateBase(board, shapes, infos, true, 1 + round % 2, true); }},
    {"combo", [](GetSolution& s, const BoardGrid& board, const Shapes& shapes, Infos& infos,
                 int) { return s.getComboIndex(board, shapes, infos); }},
    {"multihit", [](GetSolution& s, const BoardGrid& board, const Shapes& shapes, Infos& infos,
                    int round) { return s.getMultHitIndex(board, shapes, infos, 1 + round % 5); }},
    {"newmultihit", [](GetSolution& s, const BoardGrid& board, const Shapes& shapes, Infos& infos,
                       int) { return s.getNewMultHitIndex(board, shapes, infos); }},
    {"nohit", [](GetSolution& s, const BoardGrid& board, const Shapes& shapes, Infos& infos,
                 int round) { return s.getNoHitIndex(board, shapes, infos, round % 5, true); }},
    {"filling", [](GetSolution& s, const BoardGrid& board, const Shapes& shapes, Infos& infos,
                   int round) { return s.getFillingIndex(board, shapes, infos, round % 7); }},
    {"lowskill",
     [](GetSolution& s, const BoardGrid& board, const Shapes& shapes, Infos& infos, int round) {
         return s.getFillingIndex(board, shapes, infos, 11 + round % 2);
     },
     fillingTest, true},
    {"living",
     [](GetSolution& s, const BoardGrid& board, const Shapes& shapes, Infos& infos, int) {
         return s.getLivingIndex(board, shapes, infos);
     },
     livingTest, true},
    {"trap",
     [](GetSolution& s, const BoardGrid& board, const Shapes& shapes, Infos& infos, int round) {
         return s.getTrapIndex(board, shapes, infos, round % 5);
     },
     trapTest, true},
    {"dying",
     [](GetSolution& s, const BoardGrid& board, const Shapes& shapes, Infos& infos, int) {
         return s.getDyingIndex(board, shapes, infos);
     },
     dyingTest},
    {"death",
     [](GetSolution& s, const BoardGrid& board, const Shapes& shapes, Infos& infos, int) {
         return s.getDeathIndex(board, shapes, infos);
     },
     deathTest},
    {"suddendeath",
     [](GetSolution& s, const BoardGrid& board, const Shapes& shapes, Infos& infos, int round) {
         return s.getSuddenDeathIndex(board, shapes, infos, round % 5);
     },
     deathTest, true},
};

// Returns a number that depends on which shapes were chosen and on where they are placed.
int64_t totalOf(const AlgoSolution& solution) {
    int64_t total = 0;
    for (size_t i = 0; i < solution.indices.size(); ++i) {
        total += (i + 1) * (solution.indices[i] + 1);
        if (i < solution.algoPoints.size())
            total += 100 * (solution.algoPoints[i].x + 8 * solution.algoPoints[i].y);
    }
    return total;
}

Infos analysed(const BoardGrid& board) {
    Infos infos;
    BoardMatch::matchAllShape(board, shapes(), infos);
    return infos;
}

// Measures how long the search takes on each board. The returned `remark` ends with a checksum, "total",
// which changes only when the search behaves differently. It is made from the shapes that were found or, if
// the search has a test (`kind.test`), from the test's results for fixed triples.
Measured searchAllBoards(const Kind& kind) {
    engine::Random::seed(1);
    std::vector<double> times;
    int answers = 0, round = 0;
    int64_t total = 0;
    for (const BoardGrid& board : boards()) {
        Infos infos;
        AlgoSolution solution;
        times.push_back(millisecondsOf([&] {
            solution = kind.search(*std::make_unique<GetSolution>(), board, shapes(), infos, round);
        }));
        answers += solution.solvable();
        if (!kind.test) total += totalOf(solution);
        ++round;
    }
    double testTime = std::accumulate(times.begin(), times.end(), 0.0);
    size_t tested = times.size();
    if (kind.test) {
        testTime = tested = 0;
        for (const BoardGrid& board : boards()) {
            const Infos infos = analysed(board);
            testTime += millisecondsOf([&] {
                for (const Triple& triple : triples()) total += kind.test(triple, board, infos);
            });
            tested += triples().size();
        }
    }
    std::ranges::sort(times);
    char remark[200];
    std::snprintf(remark, sizeof remark, "median; p95 %.3f ms, answers %d/%zu, %.0f triples/s, total %lld",
                  times[(times.size() * 95 + 99) / 100 - 1], answers, times.size(), 1000 * tested / testTime,
                  static_cast<long long>(total));
    return {.value = times[times.size() / 2], .unit = "ms", .remark = remark};
}

// Tries every placement of the three shapes in every order, and clears full lines. Any test of a triple has
// to do at least this.
uint64_t enumerate(const Triple& triple, const BoardGrid& grid) {
    const uint64_t board = board64::fromGrid(grid);
    const board64::Shape pieces[] = {board64::Shape(shapes()[triple[0]]), board64::Shape(shapes()[triple[1]]),
                                     board64::Shape(shapes()[triple[2]])};
    uint64_t ends = 0;
    const auto eachNext = [](const board64::Shape& piece, uint64_t from, auto visit) {
        for (uint64_t anchors = piece.anchors(from); anchors; anchors &= anchors - 1)
            visit(board64::cleared(from | piece.at(std::countr_zero(anchors))));
    };
    for (int a = 0; a < 3; ++a)
        for (int b = 0; b < 3; ++b)
            if (a != b)
                eachNext(pieces[a], board, [&](uint64_t one) {
                    eachNext(pieces[b], one, [&](uint64_t two) {
                        eachNext(pieces[3 - a - b], two, [&](uint64_t three) { ends ^= three; });
                    });
                });
    return ends;
}

// Measures how many times longer the test takes than `enumerate`, on the board where this ratio is worst.
Measured compareWithBareLoop(TripleTest* triplesTest) {
    double worst = 0;
    uint64_t sum = 0;
    for (const BoardGrid& board : boards()) {
        const Infos infos = analysed(board);
        double test = 1e9, bare = 1e9;
        for (int repeat = 0; repeat < 5; ++repeat) {
            test = std::min(test, millisecondsOf([&] {
                                for (const Triple& triple : triples())
                                    sum += triplesTest(triple, board, infos);
                            }));
            bare = std::min(bare, millisecondsOf([&] {
                                for (const Triple& triple : triples()) sum += enumerate(triple, board);
                            }));
        }
        worst = std::max(worst, test / bare);
    }
    [[maybe_unused]] static volatile uint64_t used;  // keeps the compiler from leaving out the loops
    used = sum;
    return {.value = worst, .unit = "x", .limit = 3, .remark = "of a bare loop over all placements"};
}

// Measures how long searches with `takesWholeBudget` take at most, as a multiple of BUDGET.
Measured compareWithBudget() {
    double longest = 0;
    for (const Kind& kind : KINDS) {
        if (!kind.takesWholeBudget) continue;
        for (const size_t board : {size_t{0}, boards().size() / 2}) {
            Infos infos;
            longest = std::max(longest, millisecondsOf([&] {
                                   kind.search(*std::make_unique<GetSolution>(), boards()[board], shapes(),
                                               infos, 0);
                               }));
        }
    }
    return {
        .value = longest / BUDGET, .unit = "x", .limit = (BUDGET + 20) / BUDGET, .remark = "of the budget"};
}

double statusMegabytes(const std::string& key) {
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with(key)) return std::stod(line.substr(key.size())) / 1024;
    return 0;
}

// Measures which search takes the most memory on an empty board, and how much.
Measured memoryOnEmptyBoard() {
    double most = 0;
    const char* hungriest = "";
    const BoardGrid empty(8, std::vector<int>(8, -1));
    for (const Kind& kind : KINDS) {
        malloc_trim(0);
        std::ofstream("/proc/self/clear_refs") << 5;  // resets "VmHWM:", the most memory used so far
        const double before = statusMegabytes("VmRSS:");
        Infos infos;
        kind.search(*std::make_unique<GetSolution>(), empty, shapes(), infos, 0);
        const double taken = statusMegabytes("VmHWM:") - before;
        if (taken > most) most = taken, hungriest = kind.name;
    }
    return {.value = most, .unit = "MB", .limit = 64, .remark = hungriest};
}

void measureSearches(Bench& bench) {
    for (const Kind& kind : KINDS)
        bench.measure("search." + std::string(kind.name), [&] { return searchAllBoards(kind); });
    const std::pair<const char*, TripleTest*> tests[] = {
        {"living", livingTest}, {"dying", dyingTest}, {"trap", trapTest}, {"coupling", trapCouplingTest}};
    for (const auto& [name, test] : tests)
        bench.measure("search.test." + std::string(name),
                      [test = test] { return compareWithBareLoop(test); });
    bench.measure("search.budget", compareWithBudget);
    bench.measure("search.memory", memoryOnEmptyBoard);
}

const Family family(measureSearches);

}  // namespace
