// Measures the classic board's own solver, on boards that are a quarter full, with the patterns that the
// classic game deals.

#include <random>

#include "Bench.h"
#include "Classes/classic/solver/ShapeOrders.h"
#include "Classes/shapes/ClassicPatterns.h"
#include "engine/services/Log.h"

namespace {

// Measures how long the solver takes for one deal. The "total" in the remark is a checksum of the results: it
// changes only when the solver behaves differently.
Measured solveDeals() {
    initShapes();
    init_patterns();
    for (size_t i = 0; i < g_patterns1.size(); ++i) {
        const patternItem& pattern = g_patterns1[i];
        cachePattern({.index = static_cast<int>(i),
                      .cells = pattern.cellCount,
                      .width = pattern.size.x,
                      .height = pattern.size.y,
                      .mask = pattern.mask});
    }

    constexpr int deals = 200;
    std::mt19937_64 random(1);
    uint64_t placements = 0, total = 0;
    const double time = millisecondsOf([&] {
        for (int i = 0; i < deals; ++i) {
            const uint64_t board = random() & random();
            std::vector<CVexaShape2> shapes;
            for (int k = 0; k < 3; ++k)
                shapes.push_back({{-1, static_cast<int>(random() % g_patterns1.size())}, {}});
            const std::vector<sSolveInfo> solutions = solveShapes(board, 0, shapes, false);
            for (const sSolveInfo& solution : solutions) placements += solution.item.leaves;
            if (!solutions.empty()) total = total * 31 + solutions[0].item.best.state.board;
        }
    });
    return {.value = time / deals,
            .unit = "ms",
            .remark = engine::format("a deal on one core; %.1f million placements/s, total %016llx",
                                     static_cast<double>(placements) / time / 1000,
                                     static_cast<unsigned long long>(total))};
}

void measureSolver(Bench& bench) {
    bench.measure("boardsolver", solveDeals);
}

const Family family(measureSolver);

}  // namespace
