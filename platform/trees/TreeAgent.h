#pragma once
// Runs behaviour trees, one at a time. What trees can do is what the derived class declares with TreeType.

#include <memory>
#include <string>

#include "trees/TreeLoader.h"
#include "trees/TreeType.h"

namespace trees {
class Run;
}

// For the main thread.
class TreeAgent {
public:
    template <class Agent>
    static Agent* create() {
        TreeLoader::loadOnce();
        Agent* const agent = new Agent;
        static_cast<TreeAgent*>(agent)->vocabulary_ = TreeType<Agent>::vocabulary();
        return agent;
    }

    // Not inside the agent's own tick. Null is ignored.
    static void destroy(TreeAgent* agent);

    // Reads and checks the tree unless this type of agent has it already. A failed load is tried again next
    // time.
    bool load(const std::string& path);

    // A loaded tree, from its start.
    void setCurrent(const std::string& path);

    // Invalid without a current tree. After the tree's end the next tick begins anew. A tick asked for inside
    // the agent's own tick does nothing and gives Running.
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
