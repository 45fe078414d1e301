#pragma once

#include <concepts>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/WeakPtr.h"
#include "engine/scene/Node.h"

// Runs steps on a node, one after another: waits, animations, functions, conditions and loops. They go on
// without this object, until the last step or the end of the node. An example:
//
//   LibThen(node, "").then(0.01f).then([] { ...; return 0.5f; }).then("out", 0, false).exe();
//
// The steps run at once, one after another, until one of them has to wait. The result of a function is the
// wait, in seconds, before the next step.
class LibThen {
public:
    enum class Action {
        None,
        Show,
        Hide,
        DrawDebugFrame,
        RemoveDebugFrame,
        SwallowTouches,  // only for buttons: nodes behind them get no touches
        PassTouches,     // only for buttons: nodes behind them get touches, too
    };

    // A step of a chain. The first member below `taskId` that is set tells what the step does.
    struct Task {
        int taskId = 0;  // number of the step in the chain, from 1

        std::function<bool()> waitCondition = nullptr;  // called in every frame until it returns `waitValue`
        bool waitValue = false;
        std::string aniName = {};  // plays this animation of the node's skeleton or scene file
        int aniTrack = 0;
        bool aniLoop = false;
        std::function<float()> actionFunc = nullptr;
        float delay = -1;
        Action action = Action::None;
        std::function<bool()> loopCondition = nullptr;
        // Called again and again while `loopCondition` returns true.
        std::function<float()> loopBody = nullptr;
    };

    LibThen(engine::Node* node, const std::string& name);

    LibThen& then(float delay);
    LibThen& then(const std::string& aniName, int track, bool loop);
    LibThen& then(std::same_as<bool> auto value, std::function<bool()> condition) {
        return append({.waitCondition = std::move(condition), .waitValue = value});
    }
    LibThen& then(std::function<bool()> condition, std::function<float()> body);
    LibThen& then(Action action);
    LibThen& then(std::function<float()> action);
    LibThen& then(const std::vector<Task>& tasks);

    // Starts the chain and returns the keys of its steps. While the chain waits for some seconds after a
    // step, the node has a timer with that step's key. If somebody removes this timer, the chain ends.
    std::vector<std::string> exe();

    // Returns the length of an animation in seconds, or 0 if there is no such animation. If the node is a
    // skeleton, also starts the animation.
    static float getAniTime(engine::Node* node, const std::string& name);
    static void playAni(engine::Node* node, const std::string& name, int track, bool loop);

    static constexpr const char* DrawName = "__LibThen_DrawNode__";
    static void debugDrawLayer(engine::Node* node, engine::ColorF color, const std::string& childName);

    // Called with the key of each step that has run, or that begins to wait for a condition. If the node ends
    // during a step, a second call passes the same key with "_break" at its end.
    using LogFunction = std::function<void(const std::string&)>;
    static inline LogFunction LogFunc;
    static void setLogFunc(LogFunction function) { LogFunc = std::move(function); }
    static void log(const std::string& text);

private:
    struct Chain {
        bool isOver() const;
        std::string getKey(const Task& step) const;

        std::deque<Task> steps;
        int stepCount = 0;                        // number of all steps, also those that have run
        engine::WeakPtr<engine::Node> chainNode;  // weak, because a LibThen may outlive the node
        std::string chainName;
    };

    LibThen& append(Task step);
    static void exe(std::shared_ptr<Chain> chain);
    static void waitForCondition(const std::shared_ptr<Chain>& chain, const Task& step);
    static float run(Task& step, Chain& chain);
    static void apply(Action action, engine::Node* node);

    std::shared_ptr<Chain> chainData;
};
