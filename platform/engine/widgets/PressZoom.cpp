#include "engine/widgets/PressZoom.h"

#include "engine/scene/Node.h"

namespace engine {

namespace {

constexpr const char* timerKey = "press zoom";
constexpr float zoomSeconds = 0.05f;

Vec2 scaleOf(const Node* node) {
    return {node->getScaleX(), node->getScaleY()};
}

}  // namespace

void PressZoom::show(Node* node, float ratio) {
    if (ratio == aim_) return;
    if (ratio_ == 1 || scaleOf(node) != shownScale_) {
        ratio_ = 1;
        restingScale_ = shownScale_ = scaleOf(node);
    }
    from_ = ratio_;
    aim_ = ratio;
    elapsed_ = 0;
    node->schedule([this, node](float seconds) { update(node, seconds); }, timerKey);
}

void PressZoom::finish(Node* node) {
    if (node->isScheduled(timerKey)) update(node, zoomSeconds);
}

// Shows the next step of the zoom. A timeline that scales the node has already done so in this pass, since
// all actions run before the timers.
void PressZoom::update(Node* node, float seconds) {
    if (scaleOf(node) != shownScale_) {
        ratio_ = 1;
        node->unschedule(timerKey);
        return;
    }
    elapsed_ += seconds;
    ratio_ = elapsed_ < zoomSeconds ? from_ + (aim_ - from_) * elapsed_ / zoomSeconds : aim_;
    shownScale_ = restingScale_ * ratio_;
    node->setScale(shownScale_.x, shownScale_.y);
    if (elapsed_ >= zoomSeconds) node->unschedule(timerKey);
}

}  // namespace engine
