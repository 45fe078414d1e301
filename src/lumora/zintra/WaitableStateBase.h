#pragma once

#include "engine/base/WeakPtr.h"
#include "lumora/zintra/ZintraErrorInfo.h"
#include "trees/TreeStatus.h"

namespace zub {
class ZubBehaviacTree;
}

namespace lumora {

class ZintraZubManager;

// The base class of all waiters. A waiter starts something that a tree waits for, such as a timeline. At each
// tick, the tree asks the waiter whether that has ended. The waiting tree keeps the waiter alive. Everybody
// else should hold the waiter weakly, because a tree may drop it before the end.
class WaitableStateBase : public engine::Ref {
public:
    struct RunningState {
        TreeStatus status = TreeStatus::Running;
        int detail = 0;
    };

    WaitableStateBase(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree);
    ~WaitableStateBase() override;

    virtual void run(ZintraErrorInfo& error) = 0;
    virtual RunningState getRunningState() { return state_; }

    // `onSuccessEnd` and `onFailureEnd` end the waiting. A tree that is already waiting goes on at once.
    void onSuccessEnd();
    void onFailureEnd();

    // Sets the tree that waits, or null when the tree has dropped this waiter.
    void setFatherTree(zub::ZubBehaviacTree* tree) { fatherTree_ = tree; }
    void setZintraZubManager(ZintraZubManager* manager);

protected:
    void end(TreeStatus status);

    zub::ZubBehaviacTree* fatherTree_;
    engine::WeakPtr<ZintraZubManager> manager_;  // manager of the tree's scene file
    RunningState state_;
};

}  // namespace lumora
