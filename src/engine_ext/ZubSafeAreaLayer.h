#pragma once

#include "engine/scene/Layer.h"

// Covers the safe area: the part of the screen which no notch, corner or system bar hides. setPosition and
// setContentSize change nothing. The area is read once, when the layer is made.
class ZubSafeAreaLayer : public engine::Layer {
public:
    static ZubSafeAreaLayer* create() { return engine::createObject<ZubSafeAreaLayer>(); }
    bool init() override;

    void setContentSize(engine::Size size) override;
    void setPosition(engine::Vec2 position) override;
    void setPosition(float x, float y) override;

protected:
    void updateSafeArea(engine::Rect area);

private:
    engine::Rect safeArea_;
};
