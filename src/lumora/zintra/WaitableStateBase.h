#pragma once
// What a visual-logic tree waits for. A later step of the tree asks for its state, tick by tick.

#include "engine/base/WeakPtr.h"
#include "lumora/zintra/ZintraErrorInfo.h"
#include "trees/TreeStatus.h"

namespace zub {
class ZubBehaviacTree;
}

namespace lumora {

class ZintraZubManager;

// Lives as long as its tree holds it. What it waits for must not keep it: an end that comes later concerns
// nobody.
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

    // The tree goes on at once when it is asking already.
    void onSuccessEnd();
    void onFailureEnd();

    // The tree that waits; null once it has dropped the waiter.
    void setFatherTree(zub::ZubBehaviacTree* tree) { fatherTree_ = tree; }
    void setZintraZubManager(ZintraZubManager* manager);

protected:
    void end(TreeStatus status);

    zub::ZubBehaviacTree* fatherTree_ = nullptr;
    engine::WeakPtr<ZintraZubManager> manager_;  // of the tree's file
    RunningState state_;
};

}  // namespace lumora
