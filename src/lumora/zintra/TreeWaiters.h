#pragma once
// Lets a tree wait for other trees: for one run, or for a loop of runs.

#include <string>

#include "lumora/zintra/WaitableStateBase.h"
#include "lumora/zintra/ZubBehaviacTree.h"

namespace lumora {

// Runs another tree and waits for its end. Succeeds even if that tree ends with a failure. Fails only if that
// tree cannot be started.
class SubTreeWaiter : public WaitableStateBase, public zub::ZubBehaviacTreeDelegate {
public:
    using BoolParams = zub::ZubBehaviacTree::BoolParams;
    using StringParams = zub::ZubBehaviacTree::StringParams;

    // Makes a waiter for a run of the tree `treeName`. `target` runs that tree: it is `manager` itself or the
    // manager of a nested scene file. If `target` is null, the waiter fails.
    static SubTreeWaiter* create(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                                 const BoolParams& bools, const StringParams& strings,
                                 const std::string& treeName, ZintraZubManager* target) {
        return engine::createObject<SubTreeWaiter>(manager, fatherTree, bools, strings, treeName, target);
    }
    SubTreeWaiter(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree, const BoolParams& bools,
                  const StringParams& strings, const std::string& treeName, ZintraZubManager* target);

    void run(ZintraErrorInfo& error) override;
    void onTreeRunningEnd(zub::ZubBehaviacTree* tree, TreeStatus status, const std::string& runName) override;

private:
    const BoolParams bools_;
    const StringParams strings_;
    const std::string treeName_;
    engine::WeakPtr<ZintraZubManager> target_;
};

// Runs a tree again and again, each time from its start, until one of the runs calls `onLoopEnd`.
class LoopWaiter : public WaitableStateBase, public zub::ZubBehaviacTreeDelegate {
public:
    using BoolParams = zub::ZubBehaviacTree::BoolParams;
    using StringParams = zub::ZubBehaviacTree::StringParams;

    static LoopWaiter* create(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                              const BoolParams& bools, const StringParams& strings,
                              const std::string& treeName) {
        return engine::createObject<LoopWaiter>(manager, fatherTree, bools, strings, treeName);
    }
    LoopWaiter(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree, const BoolParams& bools,
               const StringParams& strings, const std::string& treeName)
        : WaitableStateBase(manager, fatherTree), bools_(bools), strings_(strings), treeName_(treeName) {}

    void run(ZintraErrorInfo& error) override;
    RunningState getRunningState() override;
    void onTreeRunningEnd(zub::ZubBehaviacTree* tree, TreeStatus status, const std::string& runName) override;

    // ---- Called by the tree that the loop runs.

    int getLoopTimes() const { return count_; }  // number of the present run, counted from 1
    // Ends the loop. The present run still goes on to its own end.
    void onLoopEnd();

private:
    void runDueTrees();
    void createTreeAndRun();

    const BoolParams bools_;
    const StringParams strings_;
    const std::string treeName_;
    int count_ = 0;
    bool due_ = false;      // whether the loop has to start another run
    bool running_ = false;  // true while `runDueTrees` is at work
    bool stopped_ = false;
};

}  // namespace lumora
