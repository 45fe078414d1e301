#pragma once
// How visual-logic trees hand work over to the game's own code.

#include <string>

#include "engine/scene/Node.h"
#include "lumora/zintra/WaitableStateBase.h"

namespace lumora {

class NotifyDevelopmentWaiter;

// A tree wants the variables of a file below its own renewed.
struct UpdateSubZintraVarsNotifyData {
    ZintraZubManager* manager;
    ZintraZubManager* subManager;  // null when the tree named no file that is there
    std::string displayName;
};

class NotifyDevelopmentDelegate {
public:
    virtual ~NotifyDevelopmentDelegate() = default;

    // When `wait` is on, the tree goes on only after the waiter's `notifyDevelopmentEnd`. The node may be
    // null.
    virtual void onNotifyDevelopment(ZintraZubManager* manager, NotifyDevelopmentWaiter* waiter,
                                     const std::string& key, const std::string& param, bool wait,
                                     engine::Node* node) = 0;
    virtual void onNotifyUpdateSubZintraVariables(const UpdateSubZintraVarsNotifyData& /*data*/) {}
};

// One call of a tree into the game. Whoever ends it later than inside that call keeps it until then.
class NotifyDevelopmentWaiter : public WaitableStateBase {
public:
    static NotifyDevelopmentWaiter* create(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                                           const std::string& key, const std::string& param, bool wait,
                                           engine::Node* node) {
        return engine::createObject<NotifyDevelopmentWaiter>(manager, fatherTree, key, param, wait, node);
    }
    bool init(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree, const std::string& key,
              const std::string& param, bool wait, engine::Node* node);

    // Calls the manager's delegate. Without one the waiter stays running.
    void run(ZintraErrorInfo& error) override;
    void notifyDevelopmentEnd() { onSuccessEnd(); }

private:
    std::string key_, param_;
    bool wait_ = false;
    engine::WeakPtr<engine::Node> node_;
};

}  // namespace lumora
