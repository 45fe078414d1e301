/*
 * Exercises two ways of running numbered conditions on threads: one collects what they all hand
 * in, the other ends with the first find. The solutions carry the number of their condition, so a
 * result tells who delivered and in which order. Delays and budgets are real time, and the
 * expectations measure it.
 */
#include "Classes/search/SearchFrame.h"

#include <dlfcn.h>
#include <gtest/gtest.h>
#include <pthread.h>

#include <thread>

using namespace std::chrono_literals;

namespace {

// Counts the starts that still succeed. With 1, the first start takes it to 0, and the second is
// refused and takes it to -1, so later starts succeed again.
std::atomic<int> startsBeforeRefusal = -1;  // -1 refuses nothing

AlgoSolution solution(int first) {
    AlgoSolution found;
    found.indices = {first, 1, 2};
    return found;
}

std::chrono::milliseconds timeOf(const std::function<void()>& run) {
    const auto start = std::chrono::steady_clock::now();
    run();
    return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - start);
}

// Every condition hands in its own number, after a while of its own.
struct Collecting : CollectingSearch {
    std::vector<int> search(const std::vector<std::chrono::milliseconds>& delays,
                            std::chrono::milliseconds budget) {
        runConditions(static_cast<int>(delays.size()), budget, [&, this](int condition) {
            std::this_thread::sleep_for(delays[condition]);
            bool done = false;
            // Two solutions with 10 between them: condition 2 gives 2 and 12, so a mixed or torn
            // order would show.
            auto found = terminateAlgo(done, doneMutex, {solution(condition), solution(condition + 10)});
            handIn(condition, std::move(found), done);
        });
        std::vector<int> firsts;
        for (const AlgoSolution& found : allResults) firsts.push_back(found.indices[0]);
        return firsts;
    }
};

struct FirstFind : FirstFindSearch {
    // A delay of 0 finds nothing. The conditions give up when they are told to stop.
    AlgoSolution search(const std::vector<std::chrono::milliseconds>& delays,
                        std::chrono::milliseconds budget) {
        return runConditions(static_cast<int>(delays.size()), budget, [&, this](int condition) {
            // The loop looks at the stop flag every millisecond, so a condition with a delay of 20
            // s can return soon after another one has a find.
            const auto end = std::chrono::steady_clock::now() + delays[condition];
            while (!stopFlag && std::chrono::steady_clock::now() < end) std::this_thread::sleep_for(1ms);
            bool done = false;
            const AlgoSolution nothing = terminateAlgo(done, doneMutex);
            handIn(condition, delays[condition] == 0ms ? nothing : solution(condition), done);
        });
    }
};

}  // namespace

// Stands in front of the system's function, so that a test can run out of threads.
extern "C" int pthread_create(pthread_t* thread, const pthread_attr_t* attributes, void* (*run)(void*),
                              void* argument) {
    if (startsBeforeRefusal >= 0 && startsBeforeRefusal-- == 0) return EAGAIN;
    // RTLD_NEXT finds the definition behind this one. A plain call of pthread_create would come
    // back here without end.
    static const auto create =
        reinterpret_cast<decltype(&pthread_create)>(dlsym(RTLD_NEXT, "pthread_create"));
    return create(thread, attributes, run, argument);
}

TEST(SearchFrame, CollectsInTheOrderOfTheConditionsHoweverLateTheyAre) {
    Collecting search;
    std::vector<int> found;
    // Condition 2 takes 80 ms, more than the budget of 50 ms, and is still waited for.
    EXPECT_GE(timeOf([&] { found = search.search({30ms, 0ms, 80ms}, 50ms); }), 80ms);
    EXPECT_EQ(found, std::vector({0, 10, 1, 11, 2, 12}));
    // A condition that is done at once does not shorten the search: it lasts its whole budget.
    EXPECT_GE(timeOf([&] { found = search.search({0ms}, 50ms); }), 50ms);
    EXPECT_EQ(found, std::vector({0, 10}));
}

TEST(SearchFrame, EndsWithTheFirstFind) {
    FirstFind search;
    AlgoSolution found;
    // Condition 0 hands in nothing, which must not end the search. Condition 2 does so after 10
    // ms, far below the limit of 5 s.
    EXPECT_LT(timeOf([&] { found = search.search({0ms, 20s, 10ms}, 10s); }), 5s);
    EXPECT_EQ(found.indices, std::vector({2, 1, 2}));

    // What comes after the budget is no find, and the last answer is forgotten.
    EXPECT_GE(timeOf([&] { found = search.search({0ms, 10s}, 50ms); }), 50ms);
    EXPECT_TRUE(found.indices.empty());
}

TEST(SearchFrame, TakesAThreadThatCannotStartForAConditionWithoutFinds) {
    Collecting search;
    startsBeforeRefusal = 1;
    const std::vector<int> found = search.search({0ms, 0ms, 0ms}, 10ms);
    startsBeforeRefusal = -1;
    EXPECT_EQ(found, std::vector({0, 10, 2, 12}));
}
