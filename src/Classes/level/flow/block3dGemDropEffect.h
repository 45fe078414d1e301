#pragma once
// Pieces of a gem fly out of a tile and fall off the screen.

#include <memory>

#include "Classes/level/flow/block3dEffect.h"
#include "engine/drawing/Animation.h"

// Its runs take `block3dGemDropEffectRunParams`.
class block3dGemDropEffect : public block3dEffect {
public:
    static std::shared_ptr<block3dGemDropEffect> create() { return std::make_shared<block3dGemDropEffect>(); }

    std::string onGetPlist() const override { return "卡通宝石_碎片.plist"; }
    engine::Node* onCreateOne() override;  // gets its pieces when it runs
    void onCache() override;               // before the first run
    void onUnCache() override;
    void onRun(const std::shared_ptr<block3dEffectRunParams>& params) override;

    static engine::Animation* getBombEfx(int color);  // a turning piece, from any of its sides

private:
    static void burst(const std::shared_ptr<block3dEffectRunParams>& params);
};
