#pragma once

#include "engine/widgets/Control.h"
#include "engine/widgets/PressZoom.h"

// A button that draws nothing itself: players see its children.
class EXControlButton : public engine::Control {
public:
    static EXControlButton* create() { return engine::createObject<EXControlButton>(); }
    bool init() override;

    void setZoomOnTouchDown(bool zoom) { zoomOnTouchDown_ = zoom; }
    bool getZoomOnTouchDown() const { return zoomOnTouchDown_; }
    void setScaleRatio(float ratio) { scaleRatio_ = ratio; }
    float getScaleRatio() const { return scaleRatio_; }

    // Sets both the preferred size and the content size.
    void setPreferredSize(engine::Size size);
    engine::Size getPreferredSize() const { return preferredSize_; }

    void setEnabled(bool enabled) override;
    void setSelected(bool selected) override;
    void setHighlighted(bool highlighted) override;
    void onExit() override;

private:
    void zoom();

    engine::PressZoom zoom_;
    bool zoomOnTouchDown_ = true;
    float scaleRatio_ = 1.1f;
    engine::Size preferredSize_;
};
