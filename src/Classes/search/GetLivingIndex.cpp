/*
 * Collects triples of shapes that pass livingTest_Bit and returns one of them at random.
 * getLivingIndex gives runConditions two conditions and a budget of 300 milliseconds; each
 * condition runs one SafeTriples search, either from the largest shapes or from the smallest. A
 * search places a first and a second shape, looks for a third that still fits, and only then runs
 * the full test. What it finds goes through terminateAlgo and handIn, and getLivingIndex reads
 * allResults once runConditions has returned. Setting stopFlag cuts a search short, but the
 * triples found up to then are still returned.
 */
#include "Classes/search/GetLivingIndex.h"

#include <algorithm>
#include <array>
#include <unordered_set>

#include "Classes/analysis/BoardMatch.h"
#include "Classes/analysis/BoardProcess.h"
#include "Classes/analysis/IndexProcessFunc.h"
#include "Classes/search/ShapeOrders.h"
#include "engine/base/Random.h"

namespace {

constexpr std::chrono::milliseconds LIVING_BUDGET{300};

// Tries triples of shapes and keeps the safe ones: those that fit wherever the player puts them.
class SafeTriples {
public:
    // Keeps references to the board, shapes, infos and stop flag, so these must outlive the
    // object. The search overwrites `infos`.
    SafeTriples(const BoardGrid& board, const std::vector<Reshape>& shapes, std::vector<MatchInfo>& infos,
                SortMethods order, const std::atomic<bool>& stopFlag)
        : board(board), shapes(shapes), infos(infos), order(order), stopFlag(stopFlag) {}

    std::vector<AlgoSolution> find() {
        const std::vector<int> firsts = fitting(board, shapes, infos);
        // The second and third shapes come from this pool, so a shape that does not fit on the
        // starting board is in no triple.
        IndexProcessFunc::getShapeByIndex(firsts, shapes, infos, pool, poolInfos);
        for (const int first : firsts) {
            // Stops at the first cell that leaves room for a second shape, because livingTest_Bit tries all
            // other cells itself.
            for (const AlgoVec2 cell : infos[first].matchPoints)
                if (stopFlag || addOthers(first, cell)) break;
        }
        // `found` is a member, so without the move it would be copied. The move leaves it without
        // its records, so call find once per object.
        return std::move(found);
    }

private:
    // Returns the positions of the shapes that fit on the board, sorted by `order`.
    std::vector<int> fitting(const BoardGrid& board, const std::vector<Reshape>& shapes,
                             std::vector<MatchInfo>& infos) const {
        // Matching has to come first, because both the sorting and the filter below read `infos`.
        // Erasing keeps the sorted order of the shapes that remain.
        BoardMatch::matchAllShape(board, shapes, infos);
        std::vector<int> ranked = IndexProcessFunc::createShapeIndex(shapes);
        IndexProcessFunc::sortShapeIndex(ranked, infos, order);
        std::erase_if(ranked, [&](int position) { return infos[position].matchPoints.empty(); });
        return ranked;
    }

    // Puts the first shape in this cell and looks for safe triples with it. Returns false when no second
    // shape fits any more.
    bool addOthers(int first, AlgoVec2 cell) {
        BoardGrid one;
        BoardProcess::setBlockOnBoardOnePoint(shapes[first], board, one, cell);
        // This refills poolInfos for the board with the first shape on it, replacing the matches
        // of the previous cell.
        const std::vector<int> seconds = fitting(one, pool, poolInfos);
        std::vector<Reshape> thirds;
        std::vector<MatchInfo> thirdInfos;
        // The third shapes get their own records. Matching them on board `two` must not overwrite
        // poolInfos, which the loop still reads for the next second shape.
        IndexProcessFunc::getShapeByIndex(seconds, pool, poolInfos, thirds, thirdInfos);
        for (const int second : seconds) {
            BoardGrid two;
            // Element 0 exists, because fitting dropped every shape without match points.
            BoardProcess::setBlockOnBoardOnePoint(pool[second], one, two, poolInfos[second].matchPoints[0]);
            BoardMatch::matchAllShape(two, thirds, thirdInfos);
            for (size_t third = 0; third < thirds.size(); ++third) {
                // Returning true makes find leave its loop over the cells. The loops for the
                // remaining first shapes then see the flag at once.
                if (stopFlag) return true;
                // A triple holds positions in `shapes`. `first` is one already, while the pool has
                // an order of its own, so its shapes are named by `index`, which must equal their
                // position in `shapes`.
                consider({first, pool[second].index, thirds[third].index},
                         !thirdInfos[third].matchPoints.empty());
            }
        }
        return !seconds.empty();
    }

    // Notes the triple as tried even if the third shape does not fit. If {2, 5, 9} leaves no room
    // for 9, then {5, 2, 9} is skipped later, since one failed way to place the shapes already
    // shows that they do not fit wherever the player puts them.
    void consider(const std::vector<int>& triple, bool fits) {
        if (!isNew(triple) || !fits || isOneShape(triple)) return;
        if (!LivingTest::livingTest_Bit(triple, board, shapes, infos, stopFlag)) return;
        AlgoSolution& solution = found.emplace_back();
        solution.indices = triple;
        LivingTest::livingHardInfo(triple, solution.hardLevel, shapes);
    }

    // Returns whether these three shapes were not tried before, in whatever order.
    bool isNew(const std::vector<int>& triple) {
        std::array<int64_t, 3> key{triple[0], triple[1], triple[2]};
        std::ranges::sort(key);
        // Packs the sorted positions into one number, 20 bits each: {7, 2, 5} and {5, 7, 2} both
        // give 2 * 2^40 + 5 * 2^20 + 7. Keys stay distinct as long as positions are below 2^20,
        // and the shift by 40 needs the 64-bit type. `second` is true only if the key was not yet
        // in the set.
        return considered.insert((key[0] << 40) + (key[1] << 20) + key[2]).second;
    }

    // Comparing the first shape with the other two is enough to find three equal ones. A triple
    // with just two equal shapes is kept.
    bool isOneShape(const std::vector<int>& triple) const {
        return ResultTest::whetherSameShape(triple[0], triple[1], shapes) &&
               ResultTest::whetherSameShape(triple[0], triple[2], shapes);
    }

    const BoardGrid& board;
    const std::vector<Reshape>& shapes;
    std::vector<MatchInfo>& infos;
    const SortMethods order;
    const std::atomic<bool>& stopFlag;

    std::vector<Reshape> pool;  // the shapes that fit on the board as it is
    // Runs parallel to `pool`: the same position means the same shape.
    std::vector<MatchInfo> poolInfos;
    std::unordered_set<int64_t> considered;
    std::vector<AlgoSolution> found;
};

}  // namespace

AlgoSolution GetLivingIndex::getLivingIndex(const BoardGrid& board, const Shapes& shapes,
                                            const Infos& infos) {
    if (board.empty()) return {};
    runConditions(2, LIVING_BUDGET,
                  [&](int condition) { processLivingCondition(condition, board, shapes, infos); });
    return allResults.empty() ? AlgoSolution() : getHardLevelSolution(allResults);
}

AlgoSolution GetLivingIndex::getHardLevelSolution(const std::vector<AlgoSolution>& records) {
    return engine::Random::oneOf(records);
}

// Takes the board, shapes and infos by value, so that each condition has its own copy of the infos
// that its search overwrites.
void GetLivingIndex::processLivingCondition(LivingCondition_type condition, BoardGrid board, Shapes shapes,
                                            Infos infos) {
    bool done = false;
    // The numbers are one lower than the names: condition 0 runs livingCondition_1 and condition 1
    // runs livingCondition_2.
    std::vector<AlgoSolution> found = condition == 0
                                          ? livingCondition_1(board, shapes, infos, done, stopFlag)
                                          : livingCondition_2(board, shapes, infos, done, stopFlag);
    handIn(condition, std::move(found), done);
}

std::vector<AlgoSolution> GetLivingIndex::livingCondition_1(const BoardGrid& board, const Shapes& shapes,
                                                            Infos& infos, bool& done,
                                                            const StopFlag& stopFlag) {
    return terminateAlgo(done, doneMutex,
                         SafeTriples(board, shapes, infos, order::MOST_CELLS, stopFlag).find());
}

std::vector<AlgoSolution> GetLivingIndex::livingCondition_2(const BoardGrid& board, const Shapes& shapes,
                                                            Infos& infos, bool& done,
                                                            const StopFlag& stopFlag) {
    return terminateAlgo(done, doneMutex,
                         SafeTriples(board, shapes, infos, order::FEWEST_CELLS, stopFlag).find());
}
