/*
 * Checks the order in which the pool runs queued tasks, when their completions are called, and
 * what becomes of tasks still waiting at exit. Tasks run away from the main thread, while their
 * completions are held until the scheduler's next update.
 */
#include "engine/services/TaskPool.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <future>
#include <memory>
#include <thread>

#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"

using namespace engine;

namespace {

void runFrame() {
    Director::getInstance()->getScheduler()->update(0);
}

void enqueue(TaskPool::Completion completion, void* pointer, std::function<void()> task) {
    TaskPool::getInstance()->enqueue(TaskPool::Other, std::move(completion), pointer, std::move(task));
}

}  // namespace

TEST(TaskPool, TasksRunInOrderAndCompletionsWaitForAFrame) {
    std::string stored, seen, completed;
    std::promise<void> done;
    const auto note = [&](void* text) { completed += *static_cast<std::string*>(text) + ";"; };
    enqueue(note, &stored, [&] {
        // Were tasks run side by side, the next one would read the text during this pause, while
        // it is still empty.
        std::this_thread::sleep_for(std::chrono::milliseconds(30));
        stored = "list";
    });
    enqueue(note, &seen, [&] { seen = "read " + stored; });
    // An empty task still has its completion called in its turn.
    enqueue(note, &stored, nullptr);
    enqueue(nullptr, nullptr, [&] { done.set_value(); });
    done.get_future().wait();

    EXPECT_EQ(seen, "read list");
    EXPECT_EQ(completed, "");
    runFrame();
    EXPECT_EQ(completed, "list;read list;list;");
}

TEST(TaskPool, QueuedTasksAreFinishedBeforeTheProgramEnds) {
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    const auto write = [](const char* text) {
        enqueue(nullptr, nullptr, [text] {
            usleep(50000);
            fputs(text, stderr);
        });
    };
    // Handlers of exit run in reverse order of registration. This one is registered before the
    // first task is queued, and the task that it adds must run too, after the others.
    EXPECT_EXIT(
        {
            static const auto& later = write;
            std::atexit([] { later("of a destructor"); });
            write("first, ");
            write("second, ");
            exit(0);
        },
        testing::ExitedWithCode(0), "^first, second, of a destructor$");
}
