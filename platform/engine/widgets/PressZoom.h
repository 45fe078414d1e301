#pragma once
// How buttons grow while they are pressed.

#include "engine/base/Vec2.h"

namespace engine {

class Node;

// Whatever else sets the node's scale meanwhile has the last word: the zoom ends there, and nothing leads
// back. It is no action, so that it comes to its end even when all actions of the node are stopped.
class PressZoom {
public:
    // Eases to so many times the scale that the node has while it is not pressed; 1 leads back.
    void show(Node* node, float ratio);

    // The end of that at once, for a node that leaves the scene.
    void finish(Node* node);

private:
    void update(Node* node, float seconds);

    float from_ = 1, aim_ = 1;
    float ratio_ = 1;  // the present one
    float elapsed_ = 0;
    Vec2 restingScale_, shownScale_;
};

}  // namespace engine
