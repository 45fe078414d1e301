#pragma once
// What the effects of a screen are made of: each plays nodes of its own kind, and keeps some of them ready.

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Handler.h"
#include "engine/base/RefVector.h"
#include "engine/base/Vec2.h"
#include "engine/scene/Node.h"

// One run of an effect. Effects derive records of their own, with what they are to show.
struct LibEffectRunParams {
    virtual ~LibEffectRunParams() = default;

    engine::Node* node = nullptr;    // to be played
    engine::Node* parent = nullptr;  // to be played on
    engine::Vec2 anchor;             // part of the parent's size
    engine::Vec2 position;           // in the world

    engine::Handler<float()> onAniBegin, onNextAni, onAniEnd;
};

class LibEffect {
public:
    static std::shared_ptr<LibEffect> create() { return std::make_shared<LibEffect>(); }
    virtual ~LibEffect() = default;

    virtual engine::Node* onCreateOne() { return engine::Node::create(); }
    virtual void onCache() {}
    virtual void onUnCache() {}
    virtual void onRun(const std::shared_ptr<LibEffectRunParams>& /*params*/) {}

    // Pictures that the effect needs.
    virtual std::vector<std::string> onGetRes() const { return {}; }

    engine::RefVector<engine::Node*> heldObjects;  // ready to be played
    int poolLimit = 8;                             // as many are made at once when none is left
};
