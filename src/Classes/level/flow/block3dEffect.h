#pragma once

#include <memory>
#include <string>

#include "Classes/level/TileEffect.h"
#include "engine/base/RefVector.h"
#include "ui/qj/sprite.h"

// A tile bursts into stars and sparks of its colour.
class block3dEffect : public TileEffect {
public:
    static std::shared_ptr<block3dEffect> create() { return std::make_shared<block3dEffect>(); }

    static constexpr auto& getSpriteFrameU = qj::sprite::getSpriteFrameU;
    // The sheet with the effect's pictures.
    virtual std::string onGetPlist() const { return "卡通宝石_特效.plist"; }
    virtual engine::Node* onCreateOne();  // makes a node for the pool
    virtual void onCache() {}
    virtual void onUnCache() {}
    void onRun(const std::shared_ptr<block3dEffectRunParams>& params) override;

    // Returns the node that has waited longest in the pool. If the pool has fewer than eight nodes, eight new
    // ones are added first.
    engine::RefPtr<engine::Node> allocOneCoinFromPool() override;
    void collectOneCoinToPool(engine::Node* node) override { pool.pushBack(node); }

private:
    engine::RefVector<engine::Node*> pool;
};
