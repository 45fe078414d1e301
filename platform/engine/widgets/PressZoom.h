#pragma once
// How buttons grow while they are pressed.

#include "engine/base/Vec2.h"

namespace engine {

class Node;

// If anything else sets the node's scale meanwhile, the zoom ends and that scale stays. The zoom is a timer
// and no action, so that it comes to its end even when all actions of the node are stopped.
class PressZoom {
public:
    // Leads the node within a moment to `ratio` times the scale that it has while it is not pressed.
    void show(Node* node, float ratio);

    // Brings a zoom to its end at once, for a node that leaves the scene.
    void finish(Node* node);

private:
    void update(Node* node, float seconds);

    float from_ = 1, aim_ = 1;
    float ratio_ = 1;  // the present ratio
    float elapsed_ = 0;
    Vec2 restingScale_, shownScale_;
};

}  // namespace engine
