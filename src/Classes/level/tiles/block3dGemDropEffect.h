#pragma once

#include <memory>

#include "Classes/level/tiles/block3dEffect.h"
#include "engine/drawing/Animation.h"

struct block3dGemDropEffectRunParams : block3dEffectRunParams {
    float delay = 0;  // seconds until the gem bursts
};

// Lets pieces of a gem fly out of a tile and fall off the screen. `onRun` must be given a
// `block3dGemDropEffectRunParams`.
class block3dGemDropEffect : public block3dEffect {
public:
    static std::shared_ptr<block3dGemDropEffect> create() { return std::make_shared<block3dGemDropEffect>(); }

    std::string onGetPlist() const override { return "卡通宝石_碎片.plist"; }
    engine::Node* onCreateOne() override;  // makes an empty node, to which onRun adds the pieces
    void onCache() override;  // makes the animations of the pieces; call it before the first `onRun`
    void onUnCache() override;
    void onRun(const std::shared_ptr<block3dEffectRunParams>& params) override;

    // Returns the animation of a turning piece, which begins with a side chosen at random.
    static engine::Animation* getBombEfx(int color);

private:
    static void burst(const std::shared_ptr<block3dEffectRunParams>& params);
};
