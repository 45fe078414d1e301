#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <functional>
#include <mutex>
#include <vector>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/analysis/CompareFunc.h"

// The base of the searches that try several ways, called conditions, at once, each on a thread of its own.
// When the time is up, or a FirstFindSearch has a triple, all are told to stop. The search returns when each
// has handed in what it found.
//
// A search derives from CollectingSearch or FirstFindSearch and calls `runConditions` with a function that
// copies the inputs, runs one condition and ends with `handIn`. A condition checks `stopFlag` often and
// returns through `terminateAlgo`.
class SearchFrame {
protected:
    using Shapes = std::vector<Reshape>;
    using Infos = std::vector<MatchInfo>;
    using StopFlag = std::atomic<bool>;

    // Runs work(0) to work(count - 1), each on its own thread, and returns when all have handed in their
    // results. A thread that cannot be started counts as one that found nothing.
    void runConditions(int count, std::chrono::milliseconds budget, const std::function<void(int)>& work);

    // Each thread calls this last, to tell that it has ended. `condition` is the thread's number. The thread
    // must not use this object afterwards, because it may be destroyed by then.
    void finish(int condition, bool done);

    std::mutex budgetMutex;  // guards the writing of `stopFlag`
    std::mutex doneMutex;    // guards `doneFlags`
    std::condition_variable budgetCond;
    std::condition_variable doneCond;
    StopFlag stopFlag = false;
    std::vector<bool> doneFlags;
};

// The base of searches that gather everything their threads find. They always use up their time budget.
class CollectingSearch : protected SearchFrame {
protected:
    using Found = std::vector<AlgoSolution>;  // what one thread has found
    using Condition = Found(const BoardGrid& board, const Shapes& shapes, Infos& infos, bool& done,
                            const StopFlag& stopFlag);
    static constexpr size_t mostFinds = SIZE_MAX;

    // Runs work(0) to work(count - 1), each on its own thread, until `budget` ends. Writes all solutions
    // found to `allResults`, those of work(0) first.
    void runConditions(int count, std::chrono::milliseconds budget, const std::function<void(int)>& work);

    void handIn(int condition, std::vector<AlgoSolution> found, bool done);

    static std::vector<AlgoSolution> terminateAlgo(bool& done, std::mutex& doneMutex,
                                                   std::vector<AlgoSolution> found);

    // Returns the first of the records when they are sorted by this ordering. The list must not be empty.
    static AlgoSolution firstBy(SortMethods_Solution order, const std::vector<AlgoSolution>& records);

    std::vector<std::vector<AlgoSolution>> conditionResults;
    std::vector<AlgoSolution> allResults;
};

// The base of searches that end as soon as one of their threads has found three shapes. Later finds are
// dropped.
class FirstFindSearch : protected SearchFrame {
protected:
    using Found = AlgoSolution;
    static constexpr size_t mostFinds = 1;

    // Runs work(0) to work(count - 1), each on its own thread. Returns the first solution found, or the empty
    // solution if `budget` ends before there is one.
    AlgoSolution runConditions(int count, std::chrono::milliseconds budget,
                               const std::function<void(int)>& work);

    void handIn(int condition, const AlgoSolution& found, bool done);

    // Sets `done` and returns the first solution in `found`, or the empty solution when there is none.
    static AlgoSolution terminateAlgo(bool& done, std::mutex& doneMutex,
                                      const std::vector<AlgoSolution>& found = {});

    AlgoSolution best;  // the solution that was found first; guarded by `budgetMutex`
};
