#include "lumora/zintra/NotifyDevelopment.h"

#include "lumora/zintra/ZintraZubManager.h"

using namespace engine;

namespace lumora {

bool NotifyDevelopmentWaiter::init(ZintraZubManager* manager, zub::ZubBehaviacTree* fatherTree,
                                   const std::string& key, const std::string& param, bool wait, Node* node) {
    key_ = key;
    param_ = param;
    wait_ = wait;
    node_ = node;
    return WaitableStateBase::init(manager, fatherTree);
}

void NotifyDevelopmentWaiter::run(ZintraErrorInfo& /*error*/) {
    const RefPtr<ZintraZubManager> manager(manager_);
    NotifyDevelopmentDelegate* const delegate = manager ? manager->getNotifyDevelopmentDelegate() : nullptr;
    if (delegate) delegate->onNotifyDevelopment(manager, this, key_, param_, wait_, node_);
}

}  // namespace lumora
