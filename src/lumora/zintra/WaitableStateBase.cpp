#include "lumora/zintra/WaitableStateBase.h"

#include "lumora/zintra/ZintraZubManager.h"

namespace lumora {

WaitableStateBase::WaitableStateBase(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree)
    : fatherTree_(fatherTree), manager_(manager) {}
WaitableStateBase::~WaitableStateBase() = default;

void WaitableStateBase::setZintraZubManager(ZintraZubManager* manager) {
    manager_ = manager;
}

void WaitableStateBase::onSuccessEnd() {
    end(TreeStatus::Success);
}

void WaitableStateBase::onFailureEnd() {
    end(TreeStatus::Failure);
}

// Ends the waiting and tells the tree. The tree releases this waiter when it sees a success; `kept` keeps the
// waiter alive until the function returns.
void WaitableStateBase::end(TreeStatus status) {
    const engine::RefPtr<WaitableStateBase> kept(this);
    state_.status = status;
    if (fatherTree_) fatherTree_->updateBySubTree();
}

}  // namespace lumora
