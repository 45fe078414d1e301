#pragma once

#include "Classes/level/skins/blockBaseSkin.h"

// What both themes have in common: the scenes of their elements, and how they choose pictures.
class ThemeSkin : public blockBaseSkin {
public:
    // Makes a skin of the class `Skin` and fills its tables.
    template <class Skin>
    static std::shared_ptr<Skin> createSkin() {
        const auto skin = std::make_shared<Skin>();
        skin->init();
        return skin;
    }

    engine::Node* getTeXiaoNode(int color) override;
    engine::Node* getTileZintra(engine::Vec2 cell, const std::string& status, int type) override;
    void setTileStatus(engine::Node* node, engine::Vec2 cell, const std::string& status, int type) override;
    float getTileScaleForShape(int /*type*/) override { return 0.5f; }
    std::string getBkImage() override;
    std::string getShadowImage() override { return "orthShadow.png"; }

protected:
    static constexpr const char* view3D = "木头3D皮肤";  // the name of the skin that is drawn in perspective

    engine::Node* loadGoalNode(const std::string& file, const std::string& goalName) const;

    // Returns the name of the picture for an element with this status: `picture`, `grey`, or a special one
    // when levels are drawn in perspective. Returns an empty name if the status has no picture.
    std::string choosePicture(engine::Vec2 cell, const std::string& status, int type,
                              const std::string& picture, const std::string& grey) const;

    virtual std::string getFlatBkImage() const = 0;
};
