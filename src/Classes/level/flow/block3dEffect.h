#pragma once
// A tile bursts into sparks of its colour.

#include <memory>

#include "Classes/level/TileEffect.h"
#include "engine/base/RefVector.h"

class block3dEffect : public TileEffect {
public:
    static std::shared_ptr<block3dEffect> create() { return std::make_shared<block3dEffect>(); }

    virtual engine::Node* onCreateOne();  // for the pool
    virtual void onCache() {}
    virtual void onUnCache() {}
    void onRun(const std::shared_ptr<block3dEffectRunParams>& params) override;

    engine::RefPtr<engine::Node> allocOneCoinFromPool() override;
    void collectOneCoinToPool(engine::Node* node) override;

private:
    engine::RefVector<engine::Node*> pool;
};
