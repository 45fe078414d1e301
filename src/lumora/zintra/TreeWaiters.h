#pragma once
// A tree waits for other trees: for one run, or for a loop of runs.

#include <string>

#include "lumora/zintra/WaitableStateBase.h"
#include "lumora/zintra/ZubBehaviacTree.h"

namespace lumora {

// Ends with success however the tree ends, and fails when there is no such tree.
class SubTreeWaiter : public WaitableStateBase, public zub::ZubBehaviacTreeDelegate {
public:
    using BoolParams = zub::ZubBehaviacTree::BoolParams;
    using StringParams = zub::ZubBehaviacTree::StringParams;

    // The target runs the tree: the manager itself or that of a file below; null fails.
    static SubTreeWaiter* create(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                                 const BoolParams& bools, const StringParams& strings,
                                 const std::string& treeName, ZintraZubManager* target) {
        return engine::createObject<SubTreeWaiter>(manager, fatherTree, bools, strings, treeName, target);
    }
    bool init(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree, const BoolParams& bools,
              const StringParams& strings, const std::string& treeName, ZintraZubManager* target);

    void run(ZintraErrorInfo& error) override;
    void onTreeRunningEnd(zub::ZubBehaviacTree* tree, TreeStatus status, const std::string& runName) override;

private:
    BoolParams bools_;
    StringParams strings_;
    std::string treeName_;
    engine::WeakPtr<ZintraZubManager> target_;
};

// Runs a tree again and again, each time anew, until one of the runs ends the loop.
class LoopWaiter : public WaitableStateBase, public zub::ZubBehaviacTreeDelegate {
public:
    using BoolParams = zub::ZubBehaviacTree::BoolParams;
    using StringParams = zub::ZubBehaviacTree::StringParams;

    static LoopWaiter* create(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                              const BoolParams& bools, const StringParams& strings,
                              const std::string& treeName) {
        return engine::createObject<LoopWaiter>(manager, fatherTree, bools, strings, treeName);
    }
    bool init(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree, const BoolParams& bools,
              const StringParams& strings, const std::string& treeName);

    void run(ZintraErrorInfo& error) override;
    RunningState getRunningState() override;
    void onTreeRunningEnd(zub::ZubBehaviacTree* tree, TreeStatus status, const std::string& runName) override;

    // ---- For the tree that runs.
    int getLoopTimes() const { return count_; }  // from 1
    void onLoopEnd();                            // that run goes on to its own end

private:
    void runDueTrees();
    void createTreeAndRun();

    BoolParams bools_;
    StringParams strings_;
    std::string treeName_;
    int count_ = 0;
    bool due_ = false;      // the next run is to start
    bool running_ = false;  // runs are being started
    bool stopped_ = false;
};

}  // namespace lumora
