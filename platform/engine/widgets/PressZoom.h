#pragma once

#include "engine/base/Vec2.h"

namespace engine {

class Node;

// Lets a node grow while it is pressed. If anything else sets the node's scale during the zoom, the zoom ends
// and that scale stays. The zoom is a timer, not an action, so that it reaches its end even when all actions
// of the node are stopped.
class PressZoom {
public:
    // Zooms the node, within a moment, to `ratio` times its unpressed scale.
    void show(Node* node, float ratio);

    // Shows the end of the zoom at once. To be called when the node leaves the scene.
    void finish(Node* node);

private:
    void update(Node* node, float seconds);

    float from_ = 1, aim_ = 1;
    float ratio_ = 1;  // the node's scale now, as a multiple of its scale when not pressed
    float elapsed_ = 0;
    Vec2 restingScale_, shownScale_;
};

}  // namespace engine
