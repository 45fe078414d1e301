#pragma once

#include <cstdint>
#include <memory>

#include "Classes/level/skins/ThemeAni.h"

// The sounds and animations of the gem theme.
class BlockBaseAni_Gem : public ThemeAni {
public:
    static std::shared_ptr<BlockBaseAni_Gem> create() { return std::make_shared<BlockBaseAni_Gem>(); }

    void onAppearByMove(const std::vector<engine::Node*>& shapes) override;
    void onPlayEnterSound() override;
    void onPlayEraseSound() override;
    void onPlayShapeRefreshSound() override;
    void onPlayPutUpSound() override;
    void onPlayPutDownSound() override;
    void onPlayEraseTip(engine::Vec2 position, int lines) override;

private:
    // When the present series of clears began. A series lasts 20 seconds, in which each clear sounds higher
    // than the one before, up to the sixth.
    int64_t _eraseSoundStart = 0;  // milliseconds since 1970
    int _eraseSoundStep = 1;
    int _eraseSoundMax = 6;
};
