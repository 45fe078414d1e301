#pragma once
// Animates a node. When the animation has ended, the waiting tree goes on, or another tree runs.

#include <functional>
#include <string>
#include <utility>

#include "engine/actions/Action.h"
#include "engine/base/Vec2.h"
#include "engine/scene/Node.h"
#include "lumora/zintra/AsyncWaiter.h"
#include "lumora/zintra/WaitableStateBase.h"
#include "lumora/zintra/ZubBehaviacTree.h"

namespace lumora {

// ---- Animations. `run` starts the animation, and `end` is called when its time is over.

struct AnimFileRun {
    void run(ZintraZubManager* manager, std::function<void()> end, ZintraErrorInfo& error) const;

    engine::WeakPtr<engine::Node> node;
    std::string fileName;
    engine::Vec2 startPoint, endPoint;  // where the node starts and ends, in world coordinates
};

// The tag of actions that count a label's number or move a progress timer. Such an action is stopped when
// another one begins on the node, and when the node's text or percentage is set.
constexpr int numberRunTag = 102;

// Counts the number on a label from `from` to `to`, in whole numbers.
struct LBNumberIncreaseRun {
    void run(ZintraZubManager* manager, std::function<void()> end, ZintraErrorInfo& error) const;

    engine::WeakPtr<engine::Node> node;
    float duration, from, to;
};

// Moves the percentage of a progress timer from `from` to `to`.
struct ProgressFromToRun {
    void run(ZintraZubManager* manager, std::function<void()> end, ZintraErrorInfo& error) const;

    engine::WeakPtr<engine::Node> node;
    float duration, from, to;
};

// ---- Waiters for the end of an animation. If all actions of the node are stopped before the end, the waiter
// never ends.

template <class Animation>
class AnimationWaiter : public WaitableStateBase {
public:
    static AnimationWaiter* create(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                                   const Animation& animation) {
        return engine::createObject<AnimationWaiter>(manager, fatherTree, animation);
    }
    AnimationWaiter(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree, const Animation& animation)
        : WaitableStateBase(manager, fatherTree), animation_(animation) {}

    void run(ZintraErrorInfo& error) override {
        const auto end = [waiter = engine::WeakPtr<AnimationWaiter>(this)] {
            if (waiter) waiter->onSuccessEnd();
        };
        animation_.run(manager_, end, error);
    }

private:
    const Animation animation_;
};
using NodeAnimWaiter = AnimationWaiter<AnimFileRun>;
using LBNumberIncreaseWaiter = AnimationWaiter<LBNumberIncreaseRun>;
using ProgressFromToWaiter = AnimationWaiter<ProgressFromToRun>;

template <class Animation>
class AnimationAsyncWaiter : public AsyncWaiter {
public:
    static AnimationAsyncWaiter* create(ZintraZubManager* manager, const std::string& callbackName,
                                        const Animation& animation) {
        return engine::createObject<AnimationAsyncWaiter>(manager, callbackName, animation);
    }
    AnimationAsyncWaiter(ZintraZubManager* manager, const std::string& callbackName,
                         const Animation& animation)
        : AsyncWaiter(manager, callbackName), animation_(animation) {}

    void run(ZintraErrorInfo& error) override {
        const auto end = [waiter = engine::WeakPtr<AnimationAsyncWaiter>(this)] {
            if (waiter) waiter->endWithCallback();
        };
        animation_.run(manager_, end, error);
    }

private:
    const Animation animation_;
};
using NodeAnimAsyncWaiter = AnimationAsyncWaiter<AnimFileRun>;
using LBNumberIncreaseAsyncWaiter = AnimationAsyncWaiter<LBNumberIncreaseRun>;
using ProgressFromToAsyncWaiter = AnimationAsyncWaiter<ProgressFromToRun>;

// ---- How trees run animations.

template <class Animation>
struct AnimationRunner {
    // Starts the animation. Nobody is told of its end.
    static void asyn(ZintraZubManager* manager, const Animation& animation, ZintraErrorInfo& error) {
        animation.run(manager, {}, error);
    }

    // Starts the animation and lets `tree` wait for its end. The tree learns of the end when it asks for the
    // state.
    static void sync(ZintraZubManager* manager, zub::ZubBehaviacTree* tree, const Animation& animation,
                     ZintraErrorInfo& error) {
        tree->runWaiter(AnimationWaiter<Animation>::create(manager, tree, animation), error);
    }

    // Starts the animation. When it has ended, runs the tree `callbackName`.
    static void asynWithCallback(ZintraZubManager* manager, const std::string& callbackName,
                                 const Animation& animation, ZintraErrorInfo& error) {
        auto* const waiter = AnimationAsyncWaiter<Animation>::create(manager, callbackName, animation);
        waiter->addToContainer();
        waiter->run(error);
    }
};

// Counts the number on a label up or down. The functions differ in what happens at the end: `callback` is
// called, nothing happens, the waiting tree goes on, or the tree `callbackName` runs.
class LBNumberIncreaseZintraManager {
public:
    static void RunAnimLBNumberIncrease(engine::Node* node, float duration, float from, float to,
                                        std::function<void()> callback, ZintraErrorInfo& error) {
        LBNumberIncreaseRun{node, duration, from, to}.run(nullptr, std::move(callback), error);
    }
    static void LBNumberIncreaseAsyn(ZintraZubManager* manager, zub::ZubBehaviacTree* /*tree*/,
                                     engine::Node* node, float duration, float from, float to,
                                     ZintraErrorInfo& error) {
        AnimationRunner<LBNumberIncreaseRun>::asyn(manager, {node, duration, from, to}, error);
    }
    static void LBNumberIncreaseSync(ZintraZubManager* manager, zub::ZubBehaviacTree* tree,
                                     engine::Node* node, float duration, float from, float to,
                                     ZintraErrorInfo& error) {
        AnimationRunner<LBNumberIncreaseRun>::sync(manager, tree, {node, duration, from, to}, error);
    }
    static void LBNumberIncreaseAsynWithCallback(ZintraZubManager* manager, zub::ZubBehaviacTree* /*tree*/,
                                                 engine::Node* node, float duration, float from, float to,
                                                 const std::string& callbackName, ZintraErrorInfo& error) {
        AnimationRunner<LBNumberIncreaseRun>::asynWithCallback(manager, callbackName,
                                                               {node, duration, from, to}, error);
    }
};

// Moves the percentage of a progress timer. The functions differ in what happens at the end: `callback` is
// called, nothing happens, the waiting tree goes on, or the tree `callbackName` runs.
class ProgressFromToZintraManager {
public:
    static void RunAnimProgressFromTo(engine::Node* node, float duration, float from, float to,
                                      std::function<void()> callback, ZintraErrorInfo& error) {
        ProgressFromToRun{node, duration, from, to}.run(nullptr, std::move(callback), error);
    }
    static void ProgressFromToAsyn(ZintraZubManager* manager, zub::ZubBehaviacTree* /*tree*/,
                                   engine::Node* node, float duration, float from, float to,
                                   ZintraErrorInfo& error) {
        AnimationRunner<ProgressFromToRun>::asyn(manager, {node, duration, from, to}, error);
    }
    static void ProgressFromToSync(ZintraZubManager* manager, zub::ZubBehaviacTree* tree, engine::Node* node,
                                   float duration, float from, float to, ZintraErrorInfo& error) {
        AnimationRunner<ProgressFromToRun>::sync(manager, tree, {node, duration, from, to}, error);
    }
    static void ProgressFromToAsynWithCallback(ZintraZubManager* manager, zub::ZubBehaviacTree* /*tree*/,
                                               engine::Node* node, float duration, float from, float to,
                                               const std::string& callbackName, ZintraErrorInfo& error) {
        AnimationRunner<ProgressFromToRun>::asynWithCallback(manager, callbackName,
                                                             {node, duration, from, to}, error);
    }
};

}  // namespace lumora
