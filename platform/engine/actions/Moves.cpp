#include "engine/actions/Moves.h"

#include "engine/scene/Node.h"

namespace engine {

Vec2 MoveTo::read(const Node* node) {
    return node->getPosition();
}
void MoveTo::write(Node* node, Vec2 position) {
    node->setPosition(position);
}

Vec2 ScaleTo::read(const Node* node) {
    return {node->getScaleX(), node->getScaleY()};
}
void ScaleTo::write(Node* node, Vec2 scale) {
    node->setScale(scale.x, scale.y);
}

float RotateTo::read(const Node* node) {
    return node->getRotation();
}
void RotateTo::write(Node* node, float degrees) {
    node->setRotation(degrees);
}

Vec2 SkewTo::read(const Node* node) {
    return {node->getSkewX(), node->getSkewY()};
}
void SkewTo::write(Node* node, Vec2 skew) {
    node->setSkewX(skew.x);
    node->setSkewY(skew.y);
}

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
    const Vec2 lift(0, height_ * 4 * inJump * (1 - inJump));
    getTarget()->setPosition(between(from_, to_, t) + lift);
}

}  // namespace engine
