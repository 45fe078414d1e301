#pragma once

#include <cstdint>
#include <vector>

namespace engine {

class Node;

// The place of a node in the order of drawing, so that the listeners of nodes in front can be called first.
class DrawPlace {
public:
    DrawPlace() = default;
    explicit DrawPlace(const Node* node);

    // Returns whether a node at this place is drawn before a node at `other`, which then covers it.
    bool isBehind(const DrawPlace& other) const;
    bool operator==(const DrawPlace&) const = default;

private:
    // A node's place among its siblings. Nodes with a lower z are drawn first. Among nodes with the same z,
    // protected children (see `Node::addProtectedChild`) are drawn before others, and nodes that were added
    // earlier before later ones.
    struct Step {
        int z;
        bool ordinary;
        uint64_t arrival;
        auto operator<=>(const Step&) const = default;
    };

    float globalZ_ = 0;
    std::vector<Step> path_;  // the steps from the root's child down to the node
};

}  // namespace engine
