#pragma once

#include <memory>
#include <vector>

#include "engine/actions/Action.h"

namespace engine {

// Steps the actions of all nodes once a frame, in the order in which they were started. The manager retains
// the actions but not the nodes. When a node is destroyed, its actions are removed.
class ActionManager {
public:
    ActionManager();
    ~ActionManager();

    // Adds the action and starts it at once. An action that is running already is refused.
    void addAction(Action* action, Node* target, bool paused);

    // Treats a running action as if it had started `seconds` before the present frame, so that it can follow
    // another action without a gap.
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
