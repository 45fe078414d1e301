#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "trees/Tree.h"

namespace trees {

// Runs a tree for one agent, and remembers how far the agent has got in the tree.
class Run {
public:
    explicit Run(std::shared_ptr<const Tree> tree) : tree_(std::move(tree)), places_(tree_->elementCount) {}

    // Continues the tree at the element that is still running. If there is none, starts the tree from its
    // beginning.
    TreeStatus tick(TreeAgent& agent) { return tick(tree_->root, agent); }

private:
    // How far a running element has got. Reset when the element ends.
    struct Place {
        size_t child = 0;           // for Sequence, Select and Always: index of the present child
        std::optional<bool> test;   // for If: the result of the test
        std::optional<double> end;  // for Wait…: the time or the frame's number at which the wait is over
    };

    TreeStatus tick(const Element& element, TreeAgent& agent);
    TreeStatus tickChildren(const Element& element, TreeAgent& agent, TreeStatus goOn);
    TreeStatus tickChoice(const Element& element, TreeAgent& agent);
    TreeStatus wait(const Element& element, TreeAgent& agent);

    std::shared_ptr<const Tree> tree_;
    std::vector<Place> places_;
};

}  // namespace trees
