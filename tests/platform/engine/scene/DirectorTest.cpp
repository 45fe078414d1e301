/*
 * Steps the engine's shared Director frame by frame and checks what a frame does and in which
 * order. Watched scenes write their entries, exits and destruction to a string, which must outlive
 * them; counters and letters show which timers, posted functions and events got through. As the
 * Director outlives a test, newScene puts a fresh scene in place.
 */
#include "engine/scene/Director.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/events/EventDispatcher.h"
#include "engine/time/Scheduler.h"
#include "platform/engine/Stage.h"

using namespace engine;

namespace {

struct Watched : Scene {
    std::string* heard;
    char name;
    using Scene::init;
    bool init(std::string* log, char letter) {
        heard = log;
        name = letter;
        return Scene::init();
    }
    ~Watched() override { *heard += {'~', name}; }
    void onEnter() override {
        Scene::onEnter();
        *heard += {'+', name};
    }
    void onExit() override {
        *heard += {'-', name};
        Scene::onExit();
    }
};

}  // namespace

TEST(Director, ThePictureChangesAtTheFramesSceneChange) {
    Director* director = Director::getInstance();
    std::string heard;
    newScene();
    auto* first = createObject<Watched>(&heard, 'a');
    auto* below = createObject<Watched>(&heard, 'b');
    director->replaceScene(first);
    // This request takes the place of the first before a frame has run, so a never enters and
    // leaves only its ~a.
    director->replaceScene(below);
    EXPECT_EQ(director->getPendingScene(), below);
    EXPECT_NE(director->getRunningScene(), below);
    runFrames(1);
    EXPECT_EQ(heard, "+b~a");
    EXPECT_EQ(director->getPendingScene(), nullptr);

    heard.clear();
    int calls = 0;
    below->schedule([&](float) { ++calls; }, "tick");
    runFrames(1);
    director->pushScene(createObject<Watched>(&heard, 'c'));
    runFrames(3);
    EXPECT_EQ(heard, "-b+c");
    // The first of the three frames ticks b once more before it changes the scene: 1 + 1. Under c
    // the timer stands still.
    EXPECT_EQ(calls, 2);
    director->popScene();
    runFrames(2);
    EXPECT_EQ(heard, "-b+c-c~c+b");
    // Of these two frames, the first only brings b back; the second ticks it.
    EXPECT_EQ(calls, 3);
    newScene();
    EXPECT_EQ(heard, "-b+c-c~c+b-b~b");
}

TEST(Director, NothingRunsOrIsLostWhileTheLoopStands) {
    Director* director = Director::getInstance();
    Scene* scene = newScene();
    int timer = 0, posted = 0, custom = 0;
    director->runFrame();
    scene->scheduleOnce([&](float) { ++timer; }, 0.05f, "timer");
    director->runFrame();
    director->stopAnimation();
    director->getScheduler()->runOnMainThread([&] { ++posted; });
    auto* listener =
        director->getEventDispatcher()->addCustomListener("saved", [&](CustomEvent*) { ++custom; });
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    // While the loop is stopped a frame runs nothing, but a custom event needs no frame and
    // arrives at once.
    director->runFrame();
    director->getEventDispatcher()->dispatchCustomEvent("saved");
    EXPECT_EQ(posted, 0);
    EXPECT_EQ(custom, 1);

    director->startAnimation();
    director->runFrame();
    EXPECT_EQ(director->getDeltaTime(), 0);
    EXPECT_EQ(posted, 1);
    // The sleep of 100 ms is longer than the timer's 50 ms, yet it isn't counted, because the
    // first frame after the start has a delta of 0.
    EXPECT_EQ(timer, 0);
    runFrames(1);
    EXPECT_EQ(timer, 1);
    director->getEventDispatcher()->removeListener(listener);
}

TEST(Director, TheTimeThatASceneTakesToLoadDoesNotCount) {
    newScene();
    Director::getInstance()->runFrame();
    EXPECT_EQ(Director::getInstance()->getDeltaTime(), 0);
}

TEST(Director, AFunctionPostedFromATimerRunsInTheNextFrame) {
    Scheduler* scheduler = Director::getInstance()->getScheduler();
    Scene* scene = newScene();
    std::string order;
    scene->scheduleOnce(
        [&](float) {
            order += 't';
            scheduler->runOnMainThread([&] {
                order += 'a';
                // Posted while posted functions are running, this one waits for yet another frame.
                // The captures refer to the test's own locals, so they outlast both closures.
                scheduler->runOnMainThread([&] { order += 'b'; });
            });
        },
        0, "timer");
    const char* expected[] = {"t", "ta", "tab", "tab"};
    for (const char* text : expected) {
        runFrames(1);
        EXPECT_EQ(order, text);
    }
}
