#pragma once
// A tile bursts into stars and sparks of its colour.

#include <memory>
#include <string>

#include "Classes/level/TileEffect.h"
#include "engine/base/RefVector.h"
#include "ui/qj/sprite.h"

class block3dEffect : public TileEffect {
public:
    static std::shared_ptr<block3dEffect> create() { return std::make_shared<block3dEffect>(); }

    static constexpr auto& getSpriteFrameU = qj::sprite::getSpriteFrameU;
    virtual std::string onGetPlist() const { return "卡通宝石_特效.plist"; }  // its pictures
    virtual engine::Node* onCreateOne();                                      // for the pool
    virtual void onCache() {}
    virtual void onUnCache() {}
    void onRun(const std::shared_ptr<block3dEffectRunParams>& params) override;

    // The pool grows by eight. Who has waited longest in it comes first.
    engine::RefPtr<engine::Node> allocOneCoinFromPool() override;
    void collectOneCoinToPool(engine::Node* node) override { pool.pushBack(node); }

private:
    engine::RefVector<engine::Node*> pool;
};
