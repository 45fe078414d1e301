/*
 * Starts one detached thread per condition and then waits twice: first until the budget ends or a
 * find sets `stopFlag`, then until the conditions have reported through `finish`. A thread stores
 * its result in `handIn` before it calls `finish`, so the results are complete when the second
 * wait ends.
 */
#include "Classes/search/SearchFrame.h"

#include <algorithm>
#include <cassert>
#include <thread>

#include "Classes/analysis/IndexProcessFunc.h"

void SearchFrame::runConditions(int count, std::chrono::milliseconds budget,
                                const std::function<void(int)>& work) {
    const auto end = std::chrono::steady_clock::now() + budget;
    stopFlag = false;
    doneFlags.assign(count, false);
    for (int condition = 0; condition < count; ++condition) {
        try {
            std::thread(work, condition).detach();
        } catch (const std::exception&) {  // no thread could be started, or there is no memory for it
            // Reports in place of the thread that did not start; otherwise the last wait would
            // never end.
            finish(condition, true);
        }
    }

    {
        std::unique_lock lock(budgetMutex);
        budgetCond.wait_until(lock, end, [this] { return stopFlag.load(); });
        // Set under the lock, so `FirstFindSearch::handIn` either stores its find before this or
        // sees the flag and drops it.
        stopFlag = true;
    }
    std::unique_lock lock(doneMutex);
    doneCond.wait(lock, [this] { return std::ranges::find(doneFlags, false) == doneFlags.end(); });
}

void SearchFrame::finish(int condition, bool done) {
    // Notifies while the lock is held. Otherwise the waiting thread could end the search and destroy the
    // condition variable before it is notified.
    std::lock_guard lock(doneMutex);
    // The lock is needed although each thread has its own index, because std::vector<bool> packs
    // several flags into one word.
    doneFlags[condition] = done;
    doneCond.notify_all();
}

void CollectingSearch::runConditions(int count, std::chrono::milliseconds budget,
                                     const std::function<void(int)>& work) {
    allResults = {};
    conditionResults.assign(count, {});
    SearchFrame::runConditions(count, budget, work);
    // No lock is needed here, since the threads have reported. The order follows the condition
    // numbers, not the finishing times.
    for (auto& found : conditionResults)
        allResults.insert(allResults.end(), std::make_move_iterator(found.begin()),
                          std::make_move_iterator(found.end()));
    conditionResults.clear();
}

void CollectingSearch::handIn(int condition, std::vector<AlgoSolution> found, bool done) {
    // Each thread writes only its own slot, so this takes no lock. It must come before `finish`,
    // which lets the caller empty the slots.
    conditionResults[condition] = std::move(found);
    finish(condition, done);
}

std::vector<AlgoSolution> CollectingSearch::terminateAlgo(bool& done, std::mutex& doneMutex,
                                                          std::vector<AlgoSolution> found) {
    std::lock_guard lock(doneMutex);
    done = true;
    return found;
}

AlgoSolution CollectingSearch::firstBy(SortMethods_Solution order, const std::vector<AlgoSolution>& records) {
    assert(!records.empty());
    std::vector<int> ranking = IndexProcessFunc::createVectorIndex(records);
    IndexProcessFunc::sortSolutionIndex(ranking, records, order);
    return records[ranking.front()];
}

AlgoSolution FirstFindSearch::runConditions(int count, std::chrono::milliseconds budget,
                                            const std::function<void(int)>& work) {
    best = {};
    SearchFrame::runConditions(count, budget, work);
    return best;
}

void FirstFindSearch::handIn(int condition, const AlgoSolution& found, bool done) {
    {
        std::lock_guard lock(budgetMutex);
        if (!stopFlag && !found.indices.empty()) {
            stopFlag = true;
            best = found;
            budgetCond.notify_all();
        }
    }
    // Called after `budgetMutex` is released, because the object may be gone once this has run.
    finish(condition, done);
}

AlgoSolution FirstFindSearch::terminateAlgo(bool& done, std::mutex& doneMutex,
                                            const std::vector<AlgoSolution>& found) {
    std::lock_guard lock(doneMutex);
    done = true;
    return found.empty() ? AlgoSolution() : found.front();
}
