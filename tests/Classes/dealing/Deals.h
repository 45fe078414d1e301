#pragma once
// Shapes to deal, boards to deal them for, and a main loop that hears the answers.

#include <chrono>
#include <functional>
#include <thread>

#include "Classes/analysis/Boards.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"

// Lets the game find its shapes and weights, as the build made them.
inline void findShapes() {
    engine::FileUtils::getInstance()->addSearchPath("res");
}

// Runs frames as time passes, until the condition holds. False when it does not within ten seconds.
inline bool runUntil(const std::function<bool()>& condition) {
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    for (auto last = start; !condition();) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        const auto now = Clock::now();
        if (now - start > std::chrono::seconds(10)) return false;
        engine::Director::getInstance()->getScheduler()->update(
            std::chrono::duration<float>(now - last).count());
        last = now;
    }
    return true;
}

// Long enough for whatever is still under way to arrive.
inline void runFor(std::chrono::milliseconds time) {
    const auto end = std::chrono::steady_clock::now() + time;
    runUntil([end] { return std::chrono::steady_clock::now() >= end; });
}

// Half full, with room for every shape.
inline BoardGrid playedBoard() {
    return drawnBoard("......../......../#....#../##..####/###.##.#/####.###/.#######/#######.");
}

// Single holes, none beside another, that complete no line.
inline BoardGrid boardOfHoles() {
    return drawnBoard("#.#.#.#./.#.#.#.#/#.#.#.#./.#.#.#.#/#.#.#.#./.#.#.#.#/#.#.#.#./.#.#.#.#");
}

inline BoardGrid fullBoard() {
    return BoardGrid(8, std::vector<int>(8, 1));
}
