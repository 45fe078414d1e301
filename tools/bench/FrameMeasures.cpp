// Measures how long timers and actions take in a frame, compared with a plain loop that calls as many
// functions with the same effect.

#include <algorithm>
#include <cstdio>
#include <functional>
#include <vector>

#include "Bench.h"
#include "engine/actions/ActionManager.h"
#include "engine/actions/Moves.h"
#include "engine/base/RefVector.h"
#include "engine/scene/Node.h"
#include "engine/time/Scheduler.h"

using namespace engine;

namespace {

// Both sides of a comparison get this step in seconds, so they do the same arithmetic in each
// pass.
constexpr float frame = 1.0f / 60;

// Runs `engine` and `plain` in turns, and compares the fastest run of each, the one that other programs have
// disturbed least.
Measured compare(const std::function<void()>& engine, const std::function<void()>& plain) {
    // One sample averages ten passes, so that a short pass is not lost in the resolution of the
    // clock. In all, each side is called 200 * 10 = 2000 times and keeps its state between the
    // calls.
    constexpr int runs = 200, passes = 10;
    const auto run = [](const std::function<void()>& pass) {
        return millisecondsOf([&] {
                   for (int i = 0; i < passes; ++i) pass();
               }) /
               passes;
    };
    double best = 1e9, bestPlain = 1e9;
    for (int i = 0; i < runs; ++i) {
        best = std::min(best, run(engine));
        bestPlain = std::min(bestPlain, run(plain));
    }
    char remark[64];
    std::snprintf(remark, sizeof remark, "%.3f ms a frame, plain loop %.3f ms", best, bestPlain);
    // With 0.6 ms for the engine and 0.3 ms for the plain loop, the value is 2.
    return {.value = best / bestPlain, .unit = "x", .limit = 3, .remark = remark};
}

Measured timers() {
    std::vector<float> numbers(10000);
    std::vector<std::function<void(float)>> functions;
    Scheduler scheduler;
    // Timers and plain functions keep references to these elements, so `numbers` must not grow or
    // shrink from here on. The address of the element also gives each timer a target of its own,
    // though all share the key "tick".
    for (float& number : numbers) {
        const auto add = [&number](float seconds) { number += seconds; };
        functions.emplace_back(add);
        scheduler.schedule(add, &number, 0, false, "tick");
    }
    return compare([&] { scheduler.update(frame); },
                   [&] {
                       for (const auto& function : functions) function(frame);
                   });
}

Measured actions() {
    // The 2000 passes add up to about 33 seconds, far less than this duration, so no action ends
    // and each pass has all 5000 to move.
    constexpr float duration = 1e6f;
    // The plain functions hold bare pointers to these nodes. The list is declared before them and
    // so is destroyed after them.
    RefVector<Node*> nodes;
    std::vector<std::function<void(float)>> functions;
    ActionManager manager;
    for (int i = 0; i < 5000; ++i) {
        const Vec2 target(1, static_cast<float>(i));
        Node* node = Node::create();
        nodes.pushBack(node);
        manager.addAction(MoveTo::create(duration, target), node, false);
        // The time lives in the closure, one count for each node. After 60 passes it is about 1,
        // which puts node 500 at (1, 500) * 1e-6.
        functions.emplace_back([node, target, elapsed = 0.0f](float seconds) mutable {
            elapsed += seconds;
            node->setPosition(target * (elapsed / duration));
        });
    }
    const Measured result = compare([&] { manager.update(frame); },
                                    [&] {
                                        for (const auto& function : functions) function(frame);
                                    });
    // Comes after the comparison, so that the removal counts for neither side.
    for (const Node* node : nodes) manager.removeAllActionsFromTarget(node);
    return result;
}

void measureFrame(Bench& bench) {
    bench.measure("frame.timers", timers);
    bench.measure("frame.actions", actions);
}
const Family family(measureFrame);

}  // namespace
