/*
 * Answers the level's questions about look and timing for the gem theme. Constant or
 * one-expression answers stand inline, and the longer ones are only declared here. Some inline
 * answers read `_is3D`, so they can change when the mode of the skin changes.
 */
#pragma once

#include "Classes/level/skins/ThemeSkin.h"

// The skin of the gem theme.
class blockBaseSkin_Gem : public ThemeSkin {
public:
    static std::shared_ptr<blockBaseSkin_Gem> create() { return createSkin<blockBaseSkin_Gem>(); }

    void init() override;
    void setSkin(const std::string& name) override;
    std::string getImage(engine::Vec2 cell, const std::string& status, int type, int color,
                         ColorTable& colors) override;
    engine::Node* getGoalNode(const std::string& goalName) override;

    float getYinfuScaleOnShape(int type) override;
    float getYinfuScale(int /*type*/) override { return 0.425f; }
    bool hasBlackShadow() override { return true; }
    // Yields 0 in 3D and 0.1 in the flat look, so a caller has to cope with zero and must not
    // divide by it.
    float getPerTileDisapperDeltaTime() override { return _is3D ? 0 : 0.1f; }
    float getShapeNormalScale() override { return 0.4f; }
    float getTileScaleForBoard(int type) override;
    float getTileScaleForShapeSelect(int /*type*/) override { return 0.425f; }
    std::string getHintImage() override { return _is3D ? "orthHint_2.png" : "卡通宝石_提示框.png"; }
    std::string getTileBkImage() override { return {}; }
    std::string getTileShadowImage(blockBaseSkinTouchStatus status, engine::Vec2 cell) override;
    float getTileShadowScale(engine::Vec2 cell, const std::string& status, int type, int color) override;

protected:
    std::string getFlatBkImage() const override { return "卡通宝石_棋盘格.png"; }
};
