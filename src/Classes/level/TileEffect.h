#pragma once
// The effects that tiles leave the board with.

#include <memory>

#include "engine/base/Handler.h"
#include "engine/base/Vec2.h"
#include "engine/scene/Node.h"

// One run of an effect.
struct block3dEffectRunParams {
    virtual ~block3dEffectRunParams() = default;

    engine::Node* node = nullptr;    // from the effect's pool
    engine::Node* parent = nullptr;  // that it is played on
    engine::Vec2 position;           // in the parent
    int color = 0;                   // 1 to 7, as the skin gives it

    engine::Handler<float()> onBegin, onEnd;  // what they give does not count
};

struct block3dGemDropEffectRunParams : block3dEffectRunParams {
    float delay = 0;  // seconds until it bursts
};

// Whoever takes a node from the pool gives it back when the effect has ended.
class TileEffect {
public:
    virtual ~TileEffect() = default;

    virtual engine::RefPtr<engine::Node> allocOneCoinFromPool() = 0;
    virtual void collectOneCoinToPool(engine::Node* node) = 0;
    virtual void onRun(const std::shared_ptr<block3dEffectRunParams>& params) = 0;
};
