#pragma once

#include <memory>
#include <string>

#include "engine/base/Handler.h"
#include "engine/base/RefVector.h"
#include "engine/base/Vec2.h"
#include "ui/qj/sprite.h"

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

// A tile bursts into stars and sparks of its colour. The effect has a pool of nodes. Whoever takes a node
// from the pool gives it back when the effect has ended.
class block3dEffect {
public:
    virtual ~block3dEffect() = default;
    static std::shared_ptr<block3dEffect> create() { return std::make_shared<block3dEffect>(); }

    static constexpr auto& getSpriteFrameU = qj::sprite::getSpriteFrameU;
    // The sheet with the effect's pictures.
    virtual std::string onGetPlist() const { return "卡通宝石_特效.plist"; }
    virtual engine::Node* onCreateOne();  // makes a node for the pool
    virtual void onCache() {}
    virtual void onUnCache() {}
    virtual void onRun(const std::shared_ptr<block3dEffectRunParams>& params);

    // Takes the node that has waited longest out of the pool and returns it. If the pool has fewer than eight
    // nodes, eight new ones are added first.
    virtual engine::RefPtr<engine::Node> allocOneCoinFromPool();
    virtual void collectOneCoinToPool(engine::Node* node) { pool.pushBack(node); }

private:
    engine::RefVector<engine::Node*> pool;
};
