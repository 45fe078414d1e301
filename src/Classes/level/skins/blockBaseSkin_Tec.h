/*
 * Declares the skin of the technical theme, which mostly answers with constants and leaves the
 * choices by type or name to the source file. The class itself also matters:
 * `CTileBasic::hasTecSkin` finds it by `dynamic_cast`, and tiles then end with one effect scene
 * instead of two pooled effects. A class derived from this one would get the same treatment.
 */
#pragma once

#include "Classes/level/skins/ThemeSkin.h"

// The skin of the technical theme.
class blockBaseSkin_Tec : public ThemeSkin {
public:
    static std::shared_ptr<blockBaseSkin_Tec> create() { return createSkin<blockBaseSkin_Tec>(); }

    void init() override;
    void setSkin(const std::string& name) override;
    std::string getImage(engine::Vec2 cell, const std::string& status, int type, int color,
                         ColorTable& colors) override;
    engine::Node* getGoalNode(const std::string& goalName) override;

    float getYinfuScaleOnShape(int type) override;
    // Not a constant like its neighbours, because it returns a stored scale and sets that to 0.5
    // only while it is negative.
    float getYinfuScale(int type) override;
    bool hasBlackShadow() override { return false; }
    float getPerTileDisapperDeltaTime() override { return 0; }
    float getShapeNormalScale() override { return 0.35f; }
    float getTileScaleForBoard(int type) override;
    float getTileScaleForShapeSelect(int /*type*/) override { return 0.5f; }
    std::string getHintImage() override { return "orthHint_2.png"; }
    std::string getTileBkImage() override { return "orthbk.png"; }
    std::string getTileShadowImage(blockBaseSkinTouchStatus /*status*/, engine::Vec2 /*cell*/) override {
        return "orthShadow.png";
    }
    float getTileShadowScale(engine::Vec2 /*cell*/, const std::string& /*status*/, int /*type*/,
                             int /*color*/) override {
        return 2;
    }

protected:
    std::string getFlatBkImage() const override { return "科技关卡版_棋盘格.png"; }
};
