#pragma once
// Steps all running actions once a pass, in the order in which they were started.

#include <memory>
#include <vector>

#include "engine/actions/Action.h"

namespace engine {

// Holds actions, not nodes; a node that dies takes its actions along.
class ActionManager {
public:
    ActionManager();
    ~ActionManager();

    // Starts the action in the call. One that runs already is refused.
    void addAction(Action* action, Node* target, bool paused);

    // Counts a running action as started so many seconds before this pass: what follows another action
    // without a gap loses no time by it.
    void startEarlier(const Action* action, float seconds);

    void removeAllActionsFromTarget(const Node* target);
    void removeAction(const Action* action, const Node* target);
    void removeActionsByTag(int tag, const Node* target);
    void removeActionsWithoutTag(int tag, const Node* target);
    std::vector<Action*> getActionsByTag(int tag, const Node* target) const;
    size_t getNumberOfRunningActions(const Node* target) const;
    void pauseTarget(const Node* target);
    void resumeTarget(const Node* target);

    void update(float seconds);

private:
    struct Data;
    std::unique_ptr<Data> data_;
};

}  // namespace engine
