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

    void addAction(Action* action, Node* target, bool paused);
    void removeAllActionsFromTarget(Node* target);
    void removeAction(Action* action);
    void removeActionsByTag(int tag, Node* target);
    std::vector<Action*> getActionsByTag(int tag, const Node* target) const;
    size_t getNumberOfRunningActions(const Node* target) const;
    void pauseTarget(Node* target);
    void resumeTarget(Node* target);

    void update(float seconds);

private:
    struct Data;
    std::unique_ptr<Data> data_;
};

}  // namespace engine
