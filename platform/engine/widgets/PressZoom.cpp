#include "engine/widgets/PressZoom.h"

#include "engine/actions/Moves.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

constexpr int zoomTag = static_cast<int>(0xCCCB0001);
constexpr float zoomSeconds = 0.05f;

}  // namespace

void PressZoom::show(Node* node, float ratio) {
    const bool zoom = ratio != 1;
    if (zoom == zoomed_) return;
    // The resting scale is read only while the node rests, not on the way back from an earlier zoom.
    const bool rests = !zoomed_ && node->getActionsByTag(zoomTag).empty();
    if (rests) restingScale_ = Vec2(node->getScaleX(), node->getScaleY());
    zoomed_ = zoom;
    node->stopActionByTag(zoomTag);
    Action* action = ScaleTo::create(zoomSeconds, restingScale_.x * ratio, restingScale_.y * ratio);
    action->setTag(zoomTag);
    node->runAction(action);
}

void PressZoom::finish(Node* node) {
    if (node->getActionsByTag(zoomTag).empty()) return;
    node->stopActionByTag(zoomTag);
    node->setScale(restingScale_.x, restingScale_.y);
}

}  // namespace engine
