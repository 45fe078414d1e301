#pragma once

#include <string>

#include "engine/base/RefVector.h"
#include "engine/base/WeakPtr.h"
#include "lumora/zintra/ZintraErrorInfo.h"

namespace zub {
class ZubBehaviacTree;
}

namespace lumora {

class AsyncWaiter;
class ZintraZubManager;

// The waiters of one ZintraZubManager that have not ended yet. The manager releases them when it is
// destroyed.
using AsyncWaiterContainer = engine::RefVector<AsyncWaiter*>;

// Runs a tree when something has ended, such as a timeline. Until then no tree waits.
class AsyncWaiter : public engine::Ref {
public:
    AsyncWaiter(ZintraZubManager* manager, const std::string& callbackName);
    ~AsyncWaiter() override;

    virtual void run(ZintraErrorInfo& error) = 0;

    // Makes the manager keep this waiter alive until `onEnd`. Without a manager, nothing keeps the waiter
    // alive.
    void addToContainer();

    // Called when what the waiter waits for has ended. Removes the waiter from its manager, which may destroy
    // the waiter.
    void onEnd();

protected:
    // Calls `onEnd`, then runs the tree `callbackName_`.
    void endWithCallback();

    engine::WeakPtr<ZintraZubManager> manager_;
    std::string callbackName_;  // the tree to run at the end
};

}  // namespace lumora
