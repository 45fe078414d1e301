#pragma once
// One agent's way through a tree.

#include <memory>
#include <optional>
#include <vector>

#include "trees/Tree.h"

namespace trees {

class Run {
public:
    explicit Run(std::shared_ptr<const Tree> tree) : tree_(std::move(tree)), places_(tree_->elementCount) {}

    // Goes on at the element that gave running last, or begins anew.
    TreeStatus tick(TreeAgent& agent) { return tick(tree_->root, agent); }

private:
    // Where a running element stands. An element that has ended is as new.
    struct Place {
        size_t child = 0;           // Sequence, Select, Always
        std::optional<bool> test;   // If: how it came out
        std::optional<double> end;  // Wait…: on the clock
    };

    TreeStatus tick(const Element& element, TreeAgent& agent);
    TreeStatus tickChildren(const Element& element, TreeAgent& agent, TreeStatus goOn);
    TreeStatus tickChoice(const Element& element, TreeAgent& agent);
    TreeStatus wait(const Element& element, TreeAgent& agent);

    std::shared_ptr<const Tree> tree_;
    std::vector<Place> places_;
};

}  // namespace trees
