#include "lumora/zintra/NotifyDevelopment.h"

#include "lumora/zintra/ZintraZubManager.h"

using namespace engine;

namespace lumora {

NotifyDevelopmentWaiter::NotifyDevelopmentWaiter() = default;
NotifyDevelopmentWaiter::~NotifyDevelopmentWaiter() = default;

bool NotifyDevelopmentWaiter::init(ZintraZubManager* manager, const std::string& key,
                                   const std::string& param, bool wait, Node* node) {
    manager_ = manager;
    key_ = key;
    param_ = param;
    wait_ = wait;
    node_ = node;
    return true;
}

void NotifyDevelopmentWaiter::run() {
    const RefPtr<ZintraZubManager> manager(manager_);
    NotifyDevelopmentDelegate* const delegate = manager ? manager->getNotifyDevelopmentDelegate() : nullptr;
    if (delegate) delegate->onNotifyDevelopment(manager, this, key_, param_, wait_, node_);
}

}  // namespace lumora
