#pragma once
// Runs a tree when something else has ended, such as a timeline. No other tree waits for that end.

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

// The waiters of one ZintraZubManager that have not ended yet. They are released together with it.
using AsyncWaiterContainer = engine::RefVector<AsyncWaiter*>;

class AsyncWaiter : public engine::Ref {
public:
    AsyncWaiter();
    ~AsyncWaiter() override;
    bool init(ZintraZubManager* manager, const std::string& callbackName);

    virtual void run(ZintraErrorInfo& error) = 0;

    // Lets the manager keep the waiter alive until `onEnd`. Without a manager nothing keeps it alive.
    void addToContainer();

    // Removes the waiter from its manager, which may destroy the waiter.
    void onEnd();

protected:
    // Calls `onEnd`, then runs the tree `callbackName_`.
    void endWithCallback();

    engine::WeakPtr<ZintraZubManager> manager_;
    std::string callbackName_;  // the tree to run at the end
};

}  // namespace lumora
