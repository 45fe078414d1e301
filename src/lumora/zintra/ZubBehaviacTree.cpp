#include "lumora/zintra/ZubBehaviacTree.h"

#include <algorithm>

#include "engine/drawing/LogOnce.h"
#include "engine/services/Log.h"
#include "json11/json11.hpp"
#include "lumora/zintra/AdWaiters.h"
#include "lumora/zintra/TreeRunObserver.h"
#include "lumora/zintra/TreeWaiters.h"
#include "lumora/zintra/ZintraZubManager.h"

using namespace engine;
using namespace lumora;

namespace zub {

ZubBehaviacTree::ZubBehaviacTree() = default;

ZubBehaviacTree::~ZubBehaviacTree() {
    setWaitableStateBase(nullptr);
}

void ZubBehaviacTree::setUp(ZintraZubManager* manager, const std::string& runName, TreeRunObserver* observer,
                            const BoolParams& bools, const StringParams& strings) {
    manager_ = manager;
    runName_ = runName;
    observer_ = observer;
    funBoolParams_ = bools;
    funStringParams_ = strings;
}

static int startsInside = 0;  // number of runs that are in their first tick
static bool isEndless = false;

bool ZubBehaviacTree::mayStart(const std::string& tree) {
    constexpr int most = 100;
    if (startsInside >= most && !isEndless) {
        isEndless = true;
        log("The tree \"%s\" starts itself without an end, by a message or a call. It is not run.",
            tree.c_str());
    }
    return !isEndless;
}

void ZubBehaviacTree::runBehaviacTree() {
    if (observer_) observer_->onTreeStart(runName_);
    running_ = true;
    ++startsInside;
    update();
    if (--startsInside == 0) isEndless = false;
}

// Ticks the tree. If the tree has ended, tells the observer, the manager and the delegates. A tree may close
// its own screen, which releases its manager. `kept` keeps the manager and the tree alive until the function
// returns.
void ZubBehaviacTree::update() {
    if (!running_) return;
    const RefPtr<ZintraZubManager> kept(manager_);
    const TreeStatus status = tick();
    if (status == TreeStatus::Running) return;
    if (observer_) observer_->onTreeEnd(runName_, static_cast<int>(status), {});
    running_ = false;
    manager_->onTreeRunEnd(runName_);
    for (size_t i = 0; i < delegates_.size(); ++i) {
        if (auto* const delegate = delegates_[i].get()) delegate->onTreeRunningEnd(this, status, runName_);
    }
}

void ZubBehaviacTree::removeZubBehaviacTreeDelegate(const ZubBehaviacTreeDelegate* delegate) {
    const auto isIt = [delegate](const auto& entry) { return entry.get() == delegate; };
    const auto found = std::find_if(delegates_.begin(), delegates_.end(), isIt);
    if (found != delegates_.end()) delegates_.erase(found);
}

void ZubBehaviacTree::updateBySubTree() {
    if (asking_) update();
}

// ---- Waiting. A step may start something that ends at once, such as an empty timeline. The tree must not be
// ticked from inside that step, so `startWaiting` clears `asking_`.

void ZubBehaviacTree::startWaiting(const std::string& block) {
    onTreeStepStart(block);
    asking_ = false;
}

void ZubBehaviacTree::setWaitableStateBase(WaitableStateBase* waiter) {
    if (waiter_) waiter_->setFatherTree(nullptr);
    waiter_ = waiter;
}

void ZubBehaviacTree::runWaiter(WaitableStateBase* waiter, ZintraErrorInfo& error) {
    setWaitableStateBase(waiter);
    waiter->run(error);
}

void ZubBehaviacTree::setLoopWaiter(LoopWaiter* waiter) {
    loopWaiter_ = waiter;
}

// Returns the state of the tree's waiter, or a success if the tree has no waiter. After a success the waiter
// is dropped; a failure is returned again until the tree waits for something else.
WaitableStateBase::RunningState ZubBehaviacTree::takeState() {
    if (!waiter_) return {TreeStatus::Success, 0};
    const WaitableStateBase::RunningState state = RefPtr(waiter_)->getRunningState();
    if (state.status == TreeStatus::Success) setWaitableStateBase(nullptr);
    return state;
}

TreeStatus ZubBehaviacTree::getWaitableState() {
    asking_ = true;
    return takeState().status;
}

TreeStatus ZubBehaviacTree::getTimeLineState(const std::string& /*id*/) {
    onTreeStepStart("");
    return getWaitableState();
}

TreeStatus ZubBehaviacTree::getSubzubTimeLineState(const std::string& /*path*/, const std::string& /*id*/) {
    return getWaitableState();
}

TreeStatus ZubBehaviacTree::getNodeAnimState(const std::string& /*key*/, const std::string& /*file*/) {
    return getWaitableState();
}

TreeStatus ZubBehaviacTree::getTreeState() {
    onTreeStepStart("");
    return getWaitableState();
}

TreeStatus ZubBehaviacTree::getSubZubTreeState(const std::string& /*path*/) {
    return getWaitableState();
}

TreeStatus ZubBehaviacTree::getLoopState(const std::string& /*block*/) {
    return getWaitableState();
}

TreeStatus ZubBehaviacTree::getNotifyDevelopmentState(const std::string& /*key*/) {
    return getWaitableState();
}

TreeStatus ZubBehaviacTree::getInterstitialAdsState(const std::string& /*placement*/) {
    return getWaitableState();
}

// Returns the state of the rewarded ad. Does not set `asking_`: the tree sees the end of the ad only at its
// next regular tick.
TreeStatus ZubBehaviacTree::getRewardVideoAdsState(const std::string& /*placement*/) {
    const WaitableStateBase::RunningState state = takeState();
    if (state.status == TreeStatus::Success) videoIsSuccess = state.detail == RewardedAdWaiter::reward;
    return state.status;
}

// ---- Reports to the observer and the log

void ZubBehaviacTree::onTreeStepStart(const std::string& block) {
    if (observer_) observer_->onTreeStep(runName_, block);
}

void ZubBehaviacTree::processError(const std::string& block, const ZintraErrorInfo& error) {
    if (error.errorType == ZintraErrorInfo::None) return;
    if (!error.isUsual) logOnce("Tree " + runName_.substr(0, runName_.rfind("::")) + ": " + error.errorDes);
    if (!observer_) return;
    const json11::Json report = json11::Json::object{{"blockId", block},
                                                     {"errorDes", error.errorDes},
                                                     {"errorType", error.errorType},
                                                     {"treeName", runName_}};
    observer_->onTreeError(report.dump());
}

}  // namespace zub
