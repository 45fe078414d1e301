/*
 * Keeps an entry for each running action in two places: a pass list, which is walked to step the
 * actions, and an index from a node to its entries, which serves lookups, pausing and removal by
 * node. `addAction` files the entry in both and then starts the action. `Data::remove` takes it
 * out of both, and `update` uses it too for actions that have ended. A step can run code that
 * removes actions, so `update` looks at the entry again after it has called into an action.
 */
#include "engine/actions/ActionManager.h"

#include <unordered_map>

#include "engine/scene/Node.h"
#include "engine/services/Log.h"
#include "engine/time/PassList.h"

namespace engine {
namespace {

struct Running : PassEntry {
    RefPtr<Action> action;
    Node* target = nullptr;
    // Extra seconds for the next step, which uses them once and sets this back to 0.
    float headStart = 0;
};

}  // namespace

struct ActionManager::Data {
    PassList<Running> running;
    // Points to the entries in `running`, so an entry has to leave this index before the list
    // gives it up. A node whose last action is removed loses its vector too.
    std::unordered_map<const Node*, std::vector<Running*>> byTarget;

    template <class Chosen>
    void remove(const Node* target, Chosen chosen);
};

ActionManager::ActionManager() : data_(std::make_unique<Data>()) {}
ActionManager::~ActionManager() = default;

void ActionManager::addAction(Action* action, Node* target, bool paused) {
    if (action->managed_) {
        log("An action that runs already is not started again");
        return;
    }
    // Holds the action until the end of this function, even if starting it leads to its removal.
    const RefPtr<Action> kept(action);
    Running* entry = data_->running.add();
    entry->action = action;
    entry->target = target;
    entry->paused = paused;
    // The flag and the index are set before the start, so that code run by `startWithTarget` can
    // already find, pause or remove the action.
    action->managed_ = true;
    data_->byTarget[target].push_back(entry);
    action->startWithTarget(target);
}

void ActionManager::startEarlier(const Action* action, float seconds) {
    const auto found = data_->byTarget.find(action->getTarget());
    if (found == data_->byTarget.end()) return;
    for (Running* entry : found->second) {
        if (entry->action != action) continue;
        entry->fresh = false;
        // Replaces an earlier head start instead of adding to it. With 0.01 here and 0.016 from
        // `timeOf`, the next step gets 0.026 seconds.
        entry->headStart = seconds;
    }
}

// Removes those actions of a node for which `chosen` returns true. All of them are abandoned before the first
// is released, because destructors may look at the node's actions.
template <class Chosen>
void ActionManager::Data::remove(const Node* target, Chosen chosen) {
    const auto found = byTarget.find(target);
    if (found == byTarget.end()) return;
    std::vector<Running*> gone;
    // The entries leave the index before the first `abandon` runs, so code called from there no
    // longer finds them and cannot remove them twice.
    std::erase_if(found->second, [&](Running* entry) {
        if (!chosen(*entry->action)) return false;
        gone.push_back(entry);
        return true;
    });
    if (found->second.empty()) byTarget.erase(found);
    for (Running* entry : gone) {
        entry->action->managed_ = false;
        // `Action::stop` clears the target, so an action that `update` has stopped at its end is
        // not abandoned as well.
        if (entry->action->getTarget()) entry->action->abandon();
    }
    for (Running* entry : gone) running.remove(entry);
}

void ActionManager::removeAllActionsFromTarget(const Node* target) {
    data_->remove(target, [](const Action&) { return true; });
}

void ActionManager::removeAction(const Action* action, const Node* target) {
    data_->remove(target, [action](const Action& other) { return &other == action; });
}

void ActionManager::removeActionsByTag(int tag, const Node* target) {
    data_->remove(target, [tag](const Action& action) { return action.getTag() == tag; });
}

void ActionManager::removeActionsWithoutTag(int tag, const Node* target) {
    // The default tag is -1, so actions that were never given a tag go too, unless `tag` is -1.
    data_->remove(target, [tag](const Action& action) { return action.getTag() != tag; });
}

std::vector<Action*> ActionManager::getActionsByTag(int tag, const Node* target) const {
    // The result does not retain the actions: a pointer is good only while the manager or someone
    // else keeps its action.
    std::vector<Action*> actions;
    const auto found = data_->byTarget.find(target);
    if (found == data_->byTarget.end()) return actions;
    for (const Running* entry : found->second) {
        if (entry->action->getTag() == tag) actions.push_back(entry->action);
    }
    return actions;
}

size_t ActionManager::getNumberOfRunningActions(const Node* target) const {
    const auto found = data_->byTarget.find(target);
    return found == data_->byTarget.end() ? 0 : found->second.size();
}

void ActionManager::pauseTarget(const Node* target) {
    const auto found = data_->byTarget.find(target);
    if (found == data_->byTarget.end()) return;
    // Reaches the actions that the node has now. One added later follows its own `paused`
    // argument.
    for (Running* entry : found->second) entry->pause(true);
}

void ActionManager::resumeTarget(const Node* target) {
    const auto found = data_->byTarget.find(target);
    if (found == data_->byTarget.end()) return;
    for (Running* entry : found->second) entry->pause(false);
}

void ActionManager::update(float seconds) {
    KeepAlive target;
    PassList<Running>::Walk walk(data_->running);
    walk.each([&](Running& entry) {
        target.begin(entry.target);
        Action* action = entry.action;
        action->step(entry.timeOf(seconds) + std::exchange(entry.headStart, 0.0f));
        // `removed` is tested first, because a step that removed its own entry may also have
        // released the action.
        if (!entry.removed && action->isDone()) {
            action->stop();
            // `stop` is virtual and may lead to the removal of the entry, so the flag is read
            // again.
            if (!entry.removed) {
                data_->remove(entry.target, [action](const Action& other) { return &other == action; });
            }
        }
        target.end();
    });
}

}  // namespace engine
