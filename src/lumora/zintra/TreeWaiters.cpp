#include "lumora/zintra/TreeWaiters.h"

#include "lumora/zintra/ZintraZubManager.h"

using namespace engine;

namespace lumora {

SubTreeWaiter::SubTreeWaiter(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                             const BoolParams& bools, const StringParams& strings,
                             const std::string& treeName, ZintraZubManager* target)
    : WaitableStateBase(manager, fatherTree),
      bools_(bools),
      strings_(strings),
      treeName_(treeName),
      target_(target) {}

void SubTreeWaiter::run(ZintraErrorInfo& /*error*/) {
    zub::ZubBehaviacTree* const tree =
        target_ ? target_->createBehaviacTree(treeName_, bools_, strings_) : nullptr;
    state_.status = tree ? TreeStatus::Running : TreeStatus::Failure;
    if (!tree) return;
    tree->addZubBehaviacTreeDelegate(this);
    tree->runBehaviacTree();
}

void SubTreeWaiter::onTreeRunningEnd(zub::ZubBehaviacTree* /*tree*/, TreeStatus /*status*/,
                                     const std::string& /*runName*/) {
    onSuccessEnd();
}

void LoopWaiter::run(ZintraErrorInfo& /*error*/) {
    state_.status = TreeStatus::Running;
    due_ = true;
    runDueTrees();
}

// Starts the next run of the tree. If that run ends at once, starts another one, and so on. This loop keeps
// calls from nesting ever deeper. After 1000 runs, waits for the next tick, so that even an endless loop
// leaves time for the game.
void LoopWaiter::runDueTrees() {
    constexpr int mostAtOnce = 1000;
    const RefPtr<LoopWaiter> kept(this);
    running_ = true;
    for (int i = 0; due_ && i < mostAtOnce; ++i) createTreeAndRun();
    running_ = false;
}

void LoopWaiter::createTreeAndRun() {
    due_ = false;
    ++count_;
    zub::ZubBehaviacTree* const tree =
        manager_ ? manager_->createBehaviacTree(treeName_, bools_, strings_) : nullptr;
    if (!tree) {
        state_.status = TreeStatus::Failure;
        return;
    }
    tree->addZubBehaviacTreeDelegate(this);
    tree->setLoopWaiter(this);
    tree->runBehaviacTree();
}

void LoopWaiter::onTreeRunningEnd(zub::ZubBehaviacTree* /*tree*/, TreeStatus /*status*/,
                                  const std::string& /*runName*/) {
    due_ = !stopped_ && fatherTree_;
    if (due_ && !running_) runDueTrees();
}

WaitableStateBase::RunningState LoopWaiter::getRunningState() {
    if (due_ && !running_) runDueTrees();
    return state_;
}

void LoopWaiter::onLoopEnd() {
    if (stopped_) return;
    stopped_ = true;
    onSuccessEnd();
}

}  // namespace lumora
