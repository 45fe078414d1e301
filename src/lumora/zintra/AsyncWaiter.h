#pragma once
// Runs a tree once something has ended that no other tree waits for.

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

// Every manager has one. Waiters that are still in it go with their manager.
using AsyncWaiterContainer = engine::RefVector<AsyncWaiter*>;

class AsyncWaiter : public engine::Ref {
public:
    AsyncWaiter();
    ~AsyncWaiter() override;
    bool init(ZintraZubManager* manager, const std::string& callbackName);

    virtual void run(ZintraErrorInfo& error) = 0;

    // The manager keeps the waiter until its end. Without a manager nobody does.
    void addToContainer();

    // Leaves the manager, which may destroy the waiter.
    void onEnd();

protected:
    // Ends and runs the tree.
    void endWithCallback();

    engine::WeakPtr<ZintraZubManager> manager_;
    std::string callbackName_;  // of the tree
};

}  // namespace lumora
