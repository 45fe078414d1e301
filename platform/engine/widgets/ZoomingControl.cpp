#include "engine/widgets/ZoomingControl.h"

namespace engine {

namespace {

constexpr const char* timerKey = "press zoom";
constexpr float zoomSeconds = 0.05f;

Vec2 scaleOf(const Node* node) {
    return {node->getScaleX(), node->getScaleY()};
}

}  // namespace

void ZoomingControl::setEnabled(bool enabled) {
    Control::setEnabled(enabled);
    zoom();
}

void ZoomingControl::setSelected(bool selected) {
    Control::setSelected(selected);
    zoom();
}

void ZoomingControl::setHighlighted(bool highlighted) {
    Control::setHighlighted(highlighted);
    zoom();
}

// Zooms within a moment to the scale of the present state.
void ZoomingControl::zoom() {
    const float aim = zoomOnTouchDown_ && getState() == Highlighted ? scaleRatio_ : 1;
    if (aim == aim_) return;
    if (ratio_ == 1 || scaleOf(this) != shownScale_) {
        ratio_ = 1;
        restingScale_ = shownScale_ = scaleOf(this);
    }
    from_ = ratio_;
    aim_ = aim;
    elapsed_ = 0;
    schedule([this](float seconds) { showZoom(seconds); }, timerKey);
}

// Shows the end of the zoom at once.
void ZoomingControl::onExit() {
    Control::onExit();
    if (isScheduled(timerKey)) showZoom(zoomSeconds);
}

// Shows the next step of the zoom, or ends the zoom if something else has scaled the control. A timeline's
// scale is noticed in the same frame, since all actions run before the timers.
void ZoomingControl::showZoom(float seconds) {
    if (scaleOf(this) != shownScale_) {
        ratio_ = 1;
        unschedule(timerKey);
        return;
    }
    elapsed_ += seconds;
    ratio_ = elapsed_ < zoomSeconds ? from_ + (aim_ - from_) * elapsed_ / zoomSeconds : aim_;
    shownScale_ = restingScale_ * ratio_;
    setScale(shownScale_.x, shownScale_.y);
    if (elapsed_ >= zoomSeconds) unschedule(timerKey);
}

}  // namespace engine
