#include "sdk/ads/pages/AdCommonUtils.h"

#include "engine/base/Clock.h"
#include "engine/events/Touch.h"
#include "engine/scene/Node.h"

namespace ad {

int64_t AdCommonUtils::millisecondNow() {
    return engine::Clock::milliseconds();
}

// Tells whether the touch is on the node. The answer is not exact for a scaled node: the node's size is
// scaled, but the place of the touch is not.
bool AdCommonUtils::isTouchInNode(const engine::Touch* touch, const engine::Node* node) {
    const engine::Rect area({}, node->getBoundingBox().size);
    return area.containsPoint(node->convertTouchToNodeSpace(touch));
}

}  // namespace ad
