#pragma once

#include "engine/widgets/Control.h"

namespace engine {

// A control that grows while it is pressed. If anything else sets its scale during the zoom, the zoom ends
// and that scale stays. The zoom is a timer, not an action, so that it reaches its end even when all actions
// of the control are stopped.
class ZoomingControl : public Control {
public:
    void setZoomOnTouchDown(bool zoom) { zoomOnTouchDown_ = zoom; }
    bool getZoomOnTouchDown() const { return zoomOnTouchDown_; }
    // Sets how large the pressed control is, as a multiple of its usual scale.
    void setScaleRatio(float ratio) { scaleRatio_ = ratio; }
    float getScaleRatio() const { return scaleRatio_; }

    void setEnabled(bool enabled) override;
    void setSelected(bool selected) override;
    void setHighlighted(bool highlighted) override;
    void onExit() override;

private:
    void zoom();
    void showZoom(float seconds);

    bool zoomOnTouchDown_ = true;
    float scaleRatio_ = 1.1f;
    float from_ = 1, aim_ = 1;
    float ratio_ = 1;  // the scale now, as a multiple of the scale when not pressed
    float elapsed_ = 0;
    Vec2 restingScale_, shownScale_;
};

}  // namespace engine
