/*
 * Checks the order of calls, the arguments each callback gets, and what happens when the list
 * grows during a call, from within or from another thread.
 */
#include "engine/base/CallbackList.h"

#include <gtest/gtest.h>

#include <atomic>
#include <string>
#include <thread>

using namespace engine;

TEST(CallbackList, CallsInOrderWithArgumentsOfTheirOwn) {
    CallbackList<void(std::string, int)> list;
    std::string heard;
    for (const char* name : {"a", "b"}) {
        // Each callback changes its own copy of the text; a shared one would give "xab1;" for the
        // second.
        list.append([&heard, name](std::string text, int number) {
            text += name;
            heard += text + std::to_string(number) + ";";
        });
    }
    list("x", 1);
    EXPECT_EQ(heard, "xa1;xb1;");
}

TEST(CallbackList, ANewcomerIsFirstCalledByTheNextCall) {
    CallbackList<void()> list;
    int calls = 0;
    list.append([&] {
        // The outer call makes 1, the inner one 2, and the newcomer adds 10 in the inner call
        // only. Reached by the outer call too, it would make 22.
        if (calls++ > 0) return;
        list.append([&] { calls += 10; });
        list();
    });
    list();  // and the one within, which knows the newcomer
    EXPECT_EQ(calls, 12);
}

TEST(CallbackList, GrowsWhileAnotherThreadCalls) {
    CallbackList<void()> list;
    std::atomic<int> calls = 0;
    std::atomic<bool> done = false;
    std::thread caller([&] {
        while (!done) list();
    });
    for (int i = 0; i < 500; ++i) list.append([&] { ++calls; });
    done = true;
    caller.join();
    // Counting starts afresh once the other thread has ended, so just one full call is measured.
    calls = 0;
    list();
    EXPECT_EQ(calls, 500);
}
