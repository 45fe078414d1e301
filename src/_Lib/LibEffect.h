#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Handler.h"
#include "engine/base/RefVector.h"
#include "engine/base/Vec2.h"
#include "engine/scene/Node.h"

// What an effect needs to play once. Each effect derives a struct of its own from this and adds what it
// shows.
struct LibEffectRunParams {
    virtual ~LibEffectRunParams() = default;

    engine::Node* node = nullptr;    // the node that shows the effect
    engine::Node* parent = nullptr;  // the node that gets `node` as its child
    engine::Vec2 anchor;    // where in `parent` to play, as a share of its size; only some effects read this
    engine::Vec2 position;  // where in the world to play; only some effects read this

    engine::Handler<float()> onAniBegin, onNextAni, onAniEnd;
};

// The base of a screen's effects. Each effect makes the nodes that show it, and keeps some of them ready.
class LibEffect {
public:
    static std::shared_ptr<LibEffect> create() { return std::make_shared<LibEffect>(); }
    virtual ~LibEffect() = default;

    virtual engine::Node* onCreateOne() { return engine::Node::create(); }
    virtual void onCache() {}
    virtual void onUnCache() {}
    virtual void onRun(const std::shared_ptr<LibEffectRunParams>& /*params*/) {}

    // Returns the names of the pictures that the effect needs.
    virtual std::vector<std::string> onGetRes() const { return {}; }

    engine::RefVector<engine::Node*> heldObjects;  // nodes that are ready to show the effect
    int poolLimit = 8;                             // how many nodes are made at once when none is ready
};
