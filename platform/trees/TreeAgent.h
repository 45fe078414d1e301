#pragma once

#include <memory>
#include <string>

#include "trees/TreeLoader.h"
#include "trees/TreeType.h"

namespace trees {
class Run;
}

// Runs behaviour trees, one at a time. The derived class declares with TreeType what its trees can do. For
// the main thread only.
class TreeAgent {
public:
    template <class Agent>
    static Agent* create() {
        TreeLoader::loadOnce();
        Agent* const agent = new Agent;
        static_cast<TreeAgent*>(agent)->vocabulary_ = TreeType<Agent>::vocabulary();
        return agent;
    }

    // Deletes an agent; null is ignored. Must not be called within the agent's own tick.
    static void destroy(TreeAgent* agent);

    // Reads and checks a tree, unless this type of agent has loaded it already. If that fails, logs why and
    // returns false; the next call tries again.
    bool load(const std::string& path);

    // Chooses the tree that `tick` runs, from its start. The tree must have been loaded with `load`.
    void setCurrent(const std::string& path);

    // Runs the current tree until it ends or has to wait. After the end, the next tick begins the tree anew.
    // Returns Invalid if there is no current tree. Within the agent's own tick, does nothing and returns
    // Running.
    TreeStatus tick();

    TreeAgent(const TreeAgent&) = delete;
    TreeAgent& operator=(const TreeAgent&) = delete;

protected:
    TreeAgent();
    virtual ~TreeAgent();

private:
    std::shared_ptr<const trees::Vocabulary> vocabulary_;
    std::shared_ptr<trees::Run> run_;
    bool ticking_ = false;
};
