/*
 * Moves a node along a straight line and adds one parabola per jump on top.
 */
#include "engine/actions/Moves.h"

namespace engine {

bool JumpTo::init(float seconds, Vec2 point, float height, int jumps) {
    to_ = point;
    height_ = height;
    jumps_ = jumps;
    return initWithDuration(seconds);
}

void JumpTo::startWithTarget(Node* target) {
    IntervalAction::startWithTarget(target);
    from_ = target->getPosition();
}

void JumpTo::update(float t) {
    const float inJump = std::fmod(t * static_cast<float>(jumps_), 1.0f);
    // The factor 4 makes the peak equal `height_`: with 2 jumps, t = 0.25 gives `inJump` 0.5 and 4
    // * 0.5 * 0.5 = 1. At t = 1 `inJump` is 0, so the node lands exactly on the line.
    const Vec2 lift(0, height_ * 4 * inJump * (1 - inJump));
    getTarget()->setPosition(between(from_, to_, t) + lift);
}

}  // namespace engine
