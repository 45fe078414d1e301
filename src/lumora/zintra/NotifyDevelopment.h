#pragma once
// How visual-logic trees hand work over to the game's own code.

#include <string>

#include "engine/base/Ref.h"
#include "engine/base/WeakPtr.h"
#include "engine/scene/Node.h"
#include "trees/TreeStatus.h"

namespace lumora {

class NotifyDevelopmentWaiter;
class ZintraZubManager;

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

// One call of a tree into the game. The tree asks for its state until it has ended.
class NotifyDevelopmentWaiter : public engine::Ref {
public:
    static NotifyDevelopmentWaiter* create(ZintraZubManager* manager, const std::string& key,
                                           const std::string& param, bool wait, engine::Node* node) {
        return engine::createObject<NotifyDevelopmentWaiter>(manager, key, param, wait, node);
    }
    NotifyDevelopmentWaiter();
    ~NotifyDevelopmentWaiter() override;
    bool init(ZintraZubManager* manager, const std::string& key, const std::string& param, bool wait,
              engine::Node* node);

    // Calls the manager's delegate. Without one the waiter stays running.
    void run();
    void notifyDevelopmentEnd() { state_ = TreeStatus::Success; }
    TreeStatus getRunningState() const { return state_; }

private:
    engine::WeakPtr<ZintraZubManager> manager_;
    std::string key_, param_;
    bool wait_ = false;
    engine::WeakPtr<engine::Node> node_;
    TreeStatus state_ = TreeStatus::Running;
};

}  // namespace lumora
