/*
 * Hands a tree's call to the manager's delegate, along with the waiter through which the game
 * reports the end.
 */
#include "lumora/zintra/NotifyDevelopment.h"

#include "lumora/zintra/ZintraZubManager.h"

using namespace engine;

namespace lumora {

void NotifyDevelopmentWaiter::run(ZintraErrorInfo& /*error*/) {
    // Keeps the manager alive until the delegate returns.
    const RefPtr<ZintraZubManager> manager(manager_);
    NotifyDevelopmentDelegate* const delegate = manager ? manager->getNotifyDevelopmentDelegate() : nullptr;
    if (delegate) delegate->onNotifyDevelopment(manager, this, key_, param_, wait_, node_);
}

}  // namespace lumora
