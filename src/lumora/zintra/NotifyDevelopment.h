#pragma once
// Lets visual-logic trees call the game's own code.

#include <string>

#include "engine/scene/Node.h"
#include "lumora/zintra/WaitableStateBase.h"

namespace lumora {

class NotifyDevelopmentWaiter;

// A tree's request that the game renews the variables of a nested scene file.
struct UpdateSubZintraVarsNotifyData {
    ZintraZubManager* manager;
    ZintraZubManager* subManager;  // manager of the nested file; null if there is no such file
    std::string displayName;
};

class NotifyDevelopmentDelegate {
public:
    virtual ~NotifyDevelopmentDelegate() = default;

    // Called when a tree calls the game's code. With `wait`, the tree goes on only after
    // `waiter->notifyDevelopmentEnd()` was called. `node` may be null.
    virtual void onNotifyDevelopment(ZintraZubManager* manager, NotifyDevelopmentWaiter* waiter,
                                     const std::string& key, const std::string& param, bool wait,
                                     engine::Node* node) = 0;
    virtual void onNotifyUpdateSubZintraVariables(const UpdateSubZintraVarsNotifyData& /*data*/) {}
};

// Calls the game's own code for a tree. When the game has done its work, it calls `notifyDevelopmentEnd`. If
// the game calls it only after `onNotifyDevelopment` has returned, the game must retain the waiter until
// then.
class NotifyDevelopmentWaiter : public WaitableStateBase {
public:
    static NotifyDevelopmentWaiter* create(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                                           const std::string& key, const std::string& param, bool wait,
                                           engine::Node* node) {
        return engine::createObject<NotifyDevelopmentWaiter>(manager, fatherTree, key, param, wait, node);
    }
    NotifyDevelopmentWaiter(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                            const std::string& key, const std::string& param, bool wait, engine::Node* node)
        : WaitableStateBase(manager, fatherTree), key_(key), param_(param), wait_(wait), node_(node) {}

    // Calls the delegate of the manager. Without a delegate the waiter never ends.
    void run(ZintraErrorInfo& error) override;
    void notifyDevelopmentEnd() { onSuccessEnd(); }

private:
    const std::string key_, param_;
    const bool wait_;
    engine::WeakPtr<engine::Node> node_;
};

}  // namespace lumora
