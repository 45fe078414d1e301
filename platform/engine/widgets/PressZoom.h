#pragma once
// How buttons grow while they are pressed.

#include "engine/base/Vec2.h"

namespace engine {

class Node;

// The node's own scale is the resting one, whatever it is when the press begins.
class PressZoom {
public:
    // Eases to so many times the resting scale; 1 leads back.
    void show(Node* node, float ratio);

    // Back at once, for a node that leaves the scene.
    void finish(Node* node);

private:
    bool zoomed_ = false;
    Vec2 restingScale_{1, 1};
};

}  // namespace engine
