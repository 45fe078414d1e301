#pragma once
// Effects that are shown when a tile disappears.

#include <memory>

#include "engine/base/Handler.h"
#include "engine/base/Vec2.h"
#include "engine/scene/Node.h"

// What is needed to show an effect once: the node that shows it, the place and the colour.
struct block3dEffectRunParams {
    virtual ~block3dEffectRunParams() = default;

    engine::Node* node = nullptr;    // shows the effect; taken from the effect's pool
    engine::Node* parent = nullptr;  // the node to which `node` is added
    engine::Vec2 position;           // the place of the effect in `parent`
    int color = 0;                   // the number of the effect's colour, 1 to 7; 0: no colour

    // Called at the effect's beginning and end; their results are ignored.
    engine::Handler<float()> onBegin, onEnd;
};

struct block3dGemDropEffectRunParams : block3dEffectRunParams {
    float delay = 0;  // seconds until the gem bursts
};

// An effect with a pool of nodes. Whoever takes a node from the pool gives it back when the effect has ended.
class TileEffect {
public:
    virtual ~TileEffect() = default;

    virtual engine::RefPtr<engine::Node> allocOneCoinFromPool() = 0;
    virtual void collectOneCoinToPool(engine::Node* node) = 0;
    virtual void onRun(const std::shared_ptr<block3dEffectRunParams>& params) = 0;
};
