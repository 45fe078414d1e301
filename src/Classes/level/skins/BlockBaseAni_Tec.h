/*
 * Raises new shapes into their slots, runs the glow and appearance animations of single slots, and
 * plays this theme's sound effects. Level reading comes from ThemeAni, whose kept file each object
 * holds separately.
 */
#pragma once

#include <memory>

#include "Classes/level/skins/ThemeAni.h"

// The sounds and animations of the technical theme.
class BlockBaseAni_Tec : public ThemeAni {
public:
    static std::shared_ptr<BlockBaseAni_Tec> create() { return std::make_shared<BlockBaseAni_Tec>(); }

    void onAppearByMove(const std::vector<engine::Node*>& shapes) override;
    void resetShapeGuang() override;
    void controlGuangShow(int slot, bool show) override;
    void playShapeAppearEfx(int slot) override;
    void onPlayEraseSound() override;
    void onPlayShapeRefreshSound() override;
    void onPlayPutUpSound() override;
    void onPlayPutDownSound() override;
};
