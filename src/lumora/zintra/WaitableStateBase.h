#pragma once
// Something that a visual-logic tree waits for, such as a timeline. A later step of the tree asks at each
// tick whether it has ended.

#include "engine/base/WeakPtr.h"
#include "lumora/zintra/ZintraErrorInfo.h"
#include "trees/TreeStatus.h"

namespace zub {
class ZubBehaviacTree;
}

namespace lumora {

class ZintraZubManager;

// The waiting tree keeps the waiter alive. Whatever the tree waits for should hold the waiter weakly: once
// the tree has dropped it, nobody needs to know of the end.
class WaitableStateBase : public engine::Ref {
public:
    struct RunningState {
        TreeStatus status = TreeStatus::Running;
        int detail = 0;
    };

    WaitableStateBase();
    ~WaitableStateBase() override;
    bool init(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree);

    virtual void run(ZintraErrorInfo& error) = 0;
    virtual RunningState getRunningState() { return state_; }

    // Both functions end the waiting. A tree that is asking for the state already goes on at once.
    void onSuccessEnd();
    void onFailureEnd();

    // Sets the tree that waits. The tree sets null when it drops the waiter.
    void setFatherTree(zub::ZubBehaviacTree* tree) { fatherTree_ = tree; }
    void setZintraZubManager(ZintraZubManager* manager);

protected:
    void end(TreeStatus status);

    zub::ZubBehaviacTree* fatherTree_ = nullptr;
    engine::WeakPtr<ZintraZubManager> manager_;  // manager of the tree's scene file
    RunningState state_;
};

}  // namespace lumora
