/*
 * Gives each agent its own progress through shared trees: `load` makes a tree available,
 * `setCurrent` starts a new Run on it, and `tick` advances that Run.
 */
#include "trees/TreeAgent.h"

#include <cassert>

#include "engine/services/Log.h"
#include "trees/Run.h"
#include "trees/TreeWorkspace.h"

TreeAgent::TreeAgent() = default;
TreeAgent::~TreeAgent() = default;

void TreeAgent::destroy(TreeAgent* agent) {
    assert(!agent || !agent->ticking_);
    delete agent;
}

bool TreeAgent::load(const std::string& path) {
    if (vocabulary_) return TreeWorkspace::getInstance()->load(vocabulary_, path) != nullptr;
    engine::log("%s.xml: the agent's type is not declared", path.c_str());
    return false;
}

void TreeAgent::setCurrent(const std::string& path) {
    // If no tree is found, the former run is dropped, too, and `tick` returns Invalid.
    const auto tree = TreeWorkspace::getInstance()->find(vocabulary_.get(), path);
    run_ = tree ? std::make_shared<trees::Run>(tree) : nullptr;
}

TreeStatus TreeAgent::tick() {
    // Without this, a method that ticks its own agent would re-enter the running element.
    if (ticking_) return TreeStatus::Running;
    const auto run = run_;  // kept alive here, because a method may choose another tree
    if (!run) return TreeStatus::Invalid;
    ticking_ = true;
    const TreeStatus status = run->tick(*this);
    ticking_ = false;
    return status;
}
