#pragma once
// The skin of the gem theme.

#include "Classes/level/skins/blockBaseSkin.h"

class blockBaseSkin_Gem : public blockBaseSkin {
public:
    static std::shared_ptr<blockBaseSkin_Gem> create();

    float getYinfuScaleOnShape(int type) override;
    engine::Node* getGoalNode(const std::string& goalName) override;
    engine::Node* getTeXiaoNode(int color) override;
    engine::Node* getTileZintra(engine::Vec2 cell, const std::string& status, int type) override;
    bool hasBlackShadow() override;
    float getPerTileDisapperDeltaTime() override;
    float getShapeNormalScale() override;
    float getTileScaleForBoard(int type) override;
    float getTileScaleForShape(int type) override;
    float getTileScaleForShapeSelect(int type) override;
    float getYinfuScale(int type) override;
    std::string getBkImage() override;
    std::string getHintImage() override;
    std::string getShadowImage() override;
    std::string getTileBkImage() override;
    std::string getTileShadowImage(blockBaseSkinTouchStatus status, engine::Vec2 cell) override;
    float getTileShadowScale(engine::Vec2 cell, const std::string& status, int type, int color) override;
    void init() override;
    void setSkin(const std::string& name) override;
    void setTileStatus(engine::Node* node, engine::Vec2 cell, const std::string& status, int type) override;
    std::string getImage(engine::Vec2 cell, const std::string& status, int type, int color,
                         ColorTable& colors) override;
};
