/*
 * Drives schedulers by hand with chosen pass lengths, so that every call can be counted without a
 * real clock. An entry's first pass counts as 0 seconds, which is why many tests need one pass
 * more than the delay suggests. Entries are found by target and name or method, and calls may add
 * or remove entries while a pass is under way. Apart from the last test, everything happens on one
 * thread.
 */
#include "engine/time/Scheduler.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <limits>
#include <thread>
#include <vector>

using namespace engine;

namespace {

constexpr float frame = 1.0f / 60;

// Serves both ways of scheduling: update is what scheduleUpdate calls, and count is passed as a
// method. The sum of the times shows what the calls were told, not just how many came.
struct Counter {
    int calls = 0;
    float time = 0;
    void update(float seconds) { count(seconds); }
    void count(float seconds) {
        ++calls;
        time += seconds;
    }
};

}  // namespace

TEST(Scheduler, CallsAsOftenAndAsLateAsAsked) {
    const struct {
        float interval;
        // Counts the calls after the first, so 2 allows three calls.
        unsigned repeat;
        float delay;
        float pass;
        int passes;
        int calls;
        // Timers with an interval are told the interval and not the length of the pass: 599 calls
        // at 0.016 give 599 * 0.016, although each pass takes 1/60 s.
        float given;  // in all
    } cases[] = {
        {0, 0, 0.5f, 0.1f, 5, 0, 0},       // a one-shot comes in the sixth pass,
        {0, 0, 0.5f, 0.1f, 6, 1, 0.5f},    // and is told its delay
        {0, 0, 0, 0.1f, 3, 1, 0},          //
        {0, 0, -1, 0.1f, 1, 1, 0},         //
        {0, 0, NAN, 0.1f, 1, 1, 0},        //
        {0, 0, INFINITY, 0.1f, 99, 0, 0},  //
        {INFINITY, 3, 0.1f, 0.1f, 99, 1, 0.1f},
        {0.3f, 0, 0, 0.1f, 9, 1, 0.3f},      // no delay: first after one interval
        {0.2f, 2, 0.1f, 0.1f, 99, 3, 0.5f},  //
        {0, 4, 0, 0.1f, 9, 5, 0.4f},         // every pass, the first of 0 s
        {0.016f, Scheduler::forever, 0, frame, 600, 599, 599 * 0.016f},
        {1.0f / 30, Scheduler::forever, 0, frame, 601, 300, 10},
    };
    for (const auto& c : cases) {
        Scheduler scheduler;
        Counter counter;
        scheduler.schedule(&Counter::count, &counter, c.interval, c.repeat, c.delay, false);
        for (int i = 0; i < c.passes; ++i) scheduler.update(c.pass);
        EXPECT_EQ(counter.calls, c.calls) << c.interval << " " << c.repeat << " " << c.delay;
        EXPECT_NEAR(counter.time, c.given, 1e-3) << c.interval << " " << c.repeat << " " << c.delay;
    }
}

TEST(Scheduler, AStallBringsNoBurst) {
    Scheduler scheduler;
    int calls = 0;
    scheduler.schedule([&](float) { ++calls; }, &calls, 0.14f, Scheduler::forever, 0, false, "tick");
    // The first pass counts nothing and the next six make 0.1 s. The stall then brings 5.1 s, in
    // which 36 intervals fit, but only one call. The 52 passes after it last 0.87 s, enough for
    // six more, which makes seven.
    for (int i = 0; i < 60; ++i) scheduler.update(i == 7 ? 5 : frame);
    EXPECT_EQ(calls, 7) << "one for the stall, then one every 0.14 seconds";
}

TEST(Scheduler, SchedulingUnderANameInUseReplacesTheEntry) {
    Scheduler scheduler;
    int first = 0, second = 0;
    scheduler.schedule([&](float) { ++first; }, &first, 0, 0, 0.3f, false, "key");
    scheduler.update(0.1f);
    scheduler.update(0.1f);
    // Target and name are those of the entry above, so it takes that entry's place and waits
    // afresh. After three passes it has counted only 0.2 s, while the old one would have been due.
    scheduler.schedule([&](float) { ++second; }, &first, 0, 0, 0.3f, false, "key");
    for (int i = 0; i < 3; ++i) scheduler.update(0.1f);
    EXPECT_EQ(second, 0);
    for (int i = 0; i < 5; ++i) scheduler.update(0.1f);
    EXPECT_EQ(first, 0);
    EXPECT_EQ(second, 1);
}

TEST(Scheduler, AnEmptyFunctionEndsLikeAnyOther) {
    Scheduler scheduler;
    scheduler.scheduleOnce({}, &scheduler, 0.1f, "key");
    EXPECT_TRUE(scheduler.isScheduled("key", &scheduler));
    // The first pass counts nothing and the second reaches the delay. Calling an empty
    // std::function would throw, so the entry has to end without a call.
    for (int i = 0; i < 2; ++i) scheduler.update(0.1f);
    EXPECT_FALSE(scheduler.isScheduled("key", &scheduler));
}

TEST(Scheduler, AnEntryIsGoneBeforeItsLastCallAndMayTakeItsKeyAgain) {
    Scheduler scheduler;
    std::vector<bool> seen;
    int again = 0;
    // The use count tells whether the function still exists: back at 1, the scheduler has let go
    // of its copy.
    const auto captured = std::make_shared<int>(0);
    scheduler.schedule(
        [&, captured](float) {
            seen.push_back(scheduler.isScheduled("key", &seen));
            scheduler.schedule([&](float) { ++again; }, &seen, 0, 0, 0, false, "key");
            seen.push_back(scheduler.isScheduled("key", &seen));
            ++*captured;  // still there, although its entry was replaced
        },
        &seen, 0, 0, 0, false, "key");
    scheduler.update(0.1f);
    EXPECT_EQ(seen, (std::vector<bool>{false, true}));
    EXPECT_EQ(captured.use_count(), 1);
    // The entry added during the call took the same key but waits for the next pass.
    EXPECT_EQ(again, 0);
    scheduler.update(0.1f);
    EXPECT_EQ(again, 1);
}

TEST(Scheduler, WhatACallRemovesIsNotCalledAndWhatItAddsWaitsForTheNextPass) {
    Scheduler scheduler;
    int other = 0, added = 0;
    // Only the addresses matter, as two separate targets.
    const int targets[2] = {};
    scheduler.schedule(
        [&](float) {
            // The first line removes an entry that is still due in this pass, the second the one
            // that is running. A hundred new entries then give the scheduler's containers reason
            // to grow while the pass goes through them.
            scheduler.unscheduleAll(&targets[1]);
            scheduler.unscheduleAll(&targets[0]);
            for (int i = 0; i < 100; ++i) {
                scheduler.schedule([&](float) { ++added; }, &added, 0, 0, 0, false, std::to_string(i));
            }
        },
        &targets[0], 0, false, "remover");
    scheduler.schedule([&](float) { ++other; }, &targets[1], 0, false, "other");
    scheduler.update(0.1f);
    EXPECT_EQ(other, 0);
    EXPECT_EQ(added, 0);
    scheduler.update(0.1f);
    EXPECT_EQ(added, 100);
}

TEST(Scheduler, APassRunsPostedFunctionsThenUpdatesByPriorityThenTimers) {
    struct Named {
        std::string& order;
        char name;
        void update(float) { order += name; }
    };
    Scheduler scheduler;
    std::string order;
    Named late{order, 'c'}, early{order, 'a'}, plain{order, 'b'};
    scheduler.schedule([&](float) { order += 't'; }, &order, 0, false, "timer");
    scheduler.scheduleUpdate(&late, 5, false);
    scheduler.scheduleUpdate(&plain, 0, false);
    scheduler.scheduleUpdate(&early, 9, false);
    // Scheduling the same target again changes its priority instead of adding a second call. With
    // 9 it would come after the 5 of late; now it runs before the 0 of plain.
    scheduler.scheduleUpdate(&early, Scheduler::firstUserPriority, false);
    scheduler.runOnMainThread([&] {
        order += 'p';
        // Posted while the posted functions run, this one waits for the next pass, so q opens the
        // second half of the order.
        scheduler.runOnMainThread([&] { order += 'q'; });
    });
    scheduler.update(0.1f);
    EXPECT_EQ(order, "pabct");
    scheduler.update(0.1f);
    EXPECT_EQ(order, "pabctqabct");
}

TEST(Scheduler, APauseKeepsWhatWasWaitedAndTheNextPassCountsNothing) {
    Scheduler scheduler;
    Counter counter;
    scheduler.schedule(&Counter::count, &counter, 0, 0, 0.3f, false);
    // Counts 0, 0.1 and 0.1 s, so 0.1 s is still missing when the pause begins. Neither of the
    // long passes may supply it, the one during the pause or the first after resuming.
    for (int i = 0; i < 3; ++i) scheduler.update(0.1f);
    scheduler.pauseTarget(&counter);
    EXPECT_TRUE(scheduler.isTargetPaused(&counter));
    EXPECT_TRUE(scheduler.isScheduled(&Counter::count, &counter));
    scheduler.update(100);
    scheduler.resumeTarget(&counter);
    scheduler.update(100);
    EXPECT_EQ(counter.calls, 0);
    scheduler.update(0.1f);
    EXPECT_EQ(counter.calls, 1);
    EXPECT_FALSE(scheduler.isTargetPaused(&counter));
}

TEST(Scheduler, TheTimeScaleCountsForTimersAndUpdates) {
    Scheduler scheduler;
    Counter counter;
    scheduler.scheduleUpdate(&counter, 0, false);
    scheduler.update(1);
    scheduler.setTimeScale(2);
    scheduler.update(1);
    scheduler.setTimeScale(-3);
    scheduler.update(1);
    EXPECT_EQ(scheduler.getTimeScale(), -3);
    // The three passes count 0 as the first, then 1 * 2, then 0, since a negative scale lets no
    // time pass. The object is still called each time, and the getter returns the scale as it was
    // set.
    EXPECT_EQ(counter.time, 2);
    EXPECT_EQ(counter.calls, 3);
}

TEST(Scheduler, FunctionsPostedFromOtherThreadsRunOnceInTheirOrder) {
    Scheduler scheduler;
    std::vector<int> order;
    std::thread worker([&] {
        for (int i = 0; i < 1000; ++i) scheduler.runOnMainThread([&order, i] { order.push_back(i); });
    });
    while (order.size() < 1000) scheduler.update(0);
    worker.join();
    // A function left in the queue after its call would run again here and raise the size above
    // 1000.
    scheduler.update(0);
    EXPECT_EQ(order.size(), 1000u);
    EXPECT_TRUE(std::is_sorted(order.begin(), order.end()));
}
