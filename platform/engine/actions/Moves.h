/*
 * Changes where a node is and how it is scaled, turned or skewed. Apart from `JumpTo`, the classes
 * only name a property through static `read` and `write` functions and hand the goal or the
 * distance to `PropertyTo` or `PropertyBy`, which do the rest. `JumpTo` needs a curved path, so it
 * keeps its own start point and computes the position in `update`. Two actions that write the same
 * property of a node at the same time overwrite each other.
 */
#pragma once
// Actions that change a node's position, scale, rotation or skew.

#include "engine/actions/PropertyAction.h"

namespace engine {

class MoveTo : public PropertyTo<MoveTo, Vec2> {
public:
    static MoveTo* create(float seconds, Vec2 point) { return createObject<MoveTo>(seconds, point); }
    static Vec2 read(const Node* node) { return node->getPosition(); }
    static void write(Node* node, Vec2 position) { node->setPosition(position); }
};

// Goes through the accessors of `MoveTo`, so that both classes keep meaning the same property.
class MoveBy : public PropertyBy<MoveBy, Vec2> {
public:
    static MoveBy* create(float seconds, Vec2 distance) { return createObject<MoveBy>(seconds, distance); }
    static Vec2 read(const Node* node) { return MoveTo::read(node); }
    static void write(Node* node, Vec2 position) { MoveTo::write(node, position); }
};

// Moves the node to `point` in `jumps` equal jumps, each `height` high.
class JumpTo : public IntervalAction {
public:
    static JumpTo* create(float seconds, Vec2 point, float height, int jumps) {
        return createObject<JumpTo>(seconds, point, height, jumps);
    }
    bool init(float seconds, Vec2 point, float height, int jumps);

    // Passes on the goal but not `from_`, which the copy reads from its own node when it starts.
    JumpTo* clone() const override { return create(getDuration(), to_, height_, jumps_); }
    void startWithTarget(Node* target) override;
    void update(float t) override;

private:
    // `from_` is set anew by each `startWithTarget`, so the action may be created long before the
    // node reaches its starting place.
    Vec2 from_, to_;
    float height_ = 0;
    // With 0 jumps there is no lift, and the node moves in a straight line.
    int jumps_ = 0;
};

// Holds both factors in one Vec2, so `write` sets x and y together. An action meant for one axis
// must be given the present factor of the other as its goal.
class ScaleTo : public PropertyTo<ScaleTo, Vec2> {
public:
    static ScaleTo* create(float seconds, float factor) { return create(seconds, factor, factor); }
    static ScaleTo* create(float seconds, float x, float y) {
        return createObject<ScaleTo>(seconds, Vec2(x, y));
    }
    static Vec2 read(const Node* node) { return {node->getScaleX(), node->getScaleY()}; }
    static void write(Node* node, Vec2 scale) { node->setScale(scale.x, scale.y); }
};

// Turns from the present angle to `degrees`, even when the other way round is shorter: from 350 to 10 it
// turns back by 340 degrees.
class RotateTo : public PropertyTo<RotateTo, float> {
public:
    static RotateTo* create(float seconds, float degrees) { return createObject<RotateTo>(seconds, degrees); }
    static float read(const Node* node) { return node->getRotation(); }
    static void write(Node* node, float degrees) { node->setRotation(degrees); }
};

// Shares the accessors of `RotateTo`, but its number is a turn relative to the angle at the start,
// not a final angle.
class RotateBy : public PropertyBy<RotateBy, float> {
public:
    static RotateBy* create(float seconds, float degrees) { return createObject<RotateBy>(seconds, degrees); }
    static float read(const Node* node) { return RotateTo::read(node); }
    static void write(Node* node, float degrees) { RotateTo::write(node, degrees); }
};

// `RotateXTo` turns only the node's y axis, `RotateYTo` only its x axis.
class RotateXTo : public PropertyTo<RotateXTo, float> {
public:
    static RotateXTo* create(float seconds, float degrees) {
        return createObject<RotateXTo>(seconds, degrees);
    }
    // Reads and writes one of the two rotation values, so a `RotateYTo` can run on the same node
    // at the same time with a goal of its own.
    static float read(const Node* node) { return node->getRotationSkewX(); }
    static void write(Node* node, float degrees) { node->setRotationSkewX(degrees); }
};

class RotateYTo : public PropertyTo<RotateYTo, float> {
public:
    static RotateYTo* create(float seconds, float degrees) {
        return createObject<RotateYTo>(seconds, degrees);
    }
    static float read(const Node* node) { return node->getRotationSkewY(); }
    static void write(Node* node, float degrees) { node->setRotationSkewY(degrees); }
};

// Like `ScaleTo`, covers both axes with one Vec2: `write` sets the skew of x and y even if only
// one of them is meant to change.
class SkewTo : public PropertyTo<SkewTo, Vec2> {
public:
    static SkewTo* create(float seconds, float x, float y) {
        return createObject<SkewTo>(seconds, Vec2(x, y));
    }
    static Vec2 read(const Node* node) { return {node->getSkewX(), node->getSkewY()}; }
    static void write(Node* node, Vec2 skew) {
        node->setSkewX(skew.x);
        node->setSkewY(skew.y);
    }
};

}  // namespace engine
