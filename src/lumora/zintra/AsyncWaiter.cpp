/*
 * Ties a waiter's life to its manager's list: the waiter stays there until its end, and the named
 * tree runs after it has left.
 */
#include "lumora/zintra/AsyncWaiter.h"

#include "lumora/zintra/ZintraZubManager.h"

using namespace engine;

namespace lumora {

AsyncWaiter::AsyncWaiter(ZintraZubManager* manager, const std::string& callbackName)
    : manager_(manager), callbackName_(callbackName) {}
AsyncWaiter::~AsyncWaiter() = default;

void AsyncWaiter::addToContainer() {
    if (manager_) manager_->asyncWaiters.pushBack(this);
}

void AsyncWaiter::onEnd() {
    if (manager_) manager_->asyncWaiters.eraseObject(this);
}

void AsyncWaiter::endWithCallback() {
    // Locals hold the manager and the name, since onEnd may destroy this waiter.
    const RefPtr<ZintraZubManager> manager(manager_);
    const std::string tree = callbackName_;
    onEnd();
    if (manager) manager->runBehaviacTree(tree, {}, {});
}

}  // namespace lumora
