#pragma once
// The frame of the searches that try several conditions at once. Every condition runs on a thread and on
// copies of its own while the caller waits out a time budget; then all are told to stop, and the caller goes
// on when each has handed in what it found.
//
// A search derives from one of the two frames below. Its entry calls `runConditions`; the function it passes
// copies the inputs, runs one condition and ends with `handIn`. A condition polls `stopFlag` and leaves
// through `terminateAlgo`.

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <functional>
#include <mutex>
#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/analysis/CompareFunc.h"

class SearchFrame {
protected:
    using Shapes = std::vector<Reshape>;
    using Infos = std::vector<MatchInfo>;
    using StopFlag = std::atomic<bool>;

    // Runs work(0) to work(count - 1), each on its own thread, and returns when every one has handed in. A
    // thread that cannot be started counts as a condition that found nothing.
    void runConditions(int count, std::chrono::milliseconds budget, const std::function<void(int)>& work);

    // Notes that a condition has ended. Its thread must not touch the search afterwards, which may be gone by
    // then.
    void finish(int condition, bool done);

    std::mutex budgetMutex;  // guards the writing of `stopFlag`
    std::mutex doneMutex;    // guards the done flags
    std::condition_variable budgetCond;
    std::condition_variable doneCond;
    StopFlag stopFlag = false;
    std::vector<bool> doneFlags;
};

// Gathers everything that the conditions find within the budget, which is always waited out.
class CollectingSearch : protected SearchFrame {
protected:
    using Found = std::vector<AlgoSolution>;  // what one condition has found
    using Condition = Found(const BoardGrid& board, const Shapes& shapes, Infos& infos, bool& done,
                            const StopFlag& stopFlag);
    static constexpr size_t mostFinds = SIZE_MAX;

    // Runs the conditions and leaves what they find in `allResults`, the finds of condition 0 first.
    void runConditions(int count, std::chrono::milliseconds budget, const std::function<void(int)>& work);

    void handIn(int condition, std::vector<AlgoSolution> found, bool done);

    static std::vector<AlgoSolution> terminateAlgo(bool& done, std::mutex& doneMutex,
                                                   std::vector<AlgoSolution> found);

    // Returns the record that comes first by this ordering. The list must not be empty.
    static AlgoSolution firstBy(SortMethods_Solution order, const std::vector<AlgoSolution>& records);

    std::vector<std::vector<AlgoSolution>> conditionResults;
    std::vector<AlgoSolution> allResults;
};

// Ends as soon as one condition has found a triple; whatever comes later is dropped.
class FirstFindSearch : protected SearchFrame {
protected:
    using Found = AlgoSolution;
    static constexpr size_t mostFinds = 1;

    // Runs the conditions and returns the first find, or the empty solution.
    AlgoSolution runConditions(int count, std::chrono::milliseconds budget,
                               const std::function<void(int)>& work);

    void handIn(int condition, const AlgoSolution& found, bool done);

    // Sets `done` and returns the first of the finds, or the empty solution.
    static AlgoSolution terminateAlgo(bool& done, std::mutex& doneMutex,
                                      const std::vector<AlgoSolution>& found = {});

    AlgoSolution best;  // the first find; guarded by `budgetMutex`
};
