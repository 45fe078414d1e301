#include "sdk/ads/pages/AdCommonUtils.h"

#include "engine/base/Clock.h"
#include "engine/events/Touch.h"
#include "engine/scene/Node.h"

namespace ad {

int64_t AdCommonUtils::millisecondNow() {
    return engine::Clock::milliseconds();
}

// The node's own space, in which it is not scaled, and its size on the parent, in which it is.
bool AdCommonUtils::isTouchInNode(const engine::Touch* touch, const engine::Node* node) {
    const engine::Rect area({}, node->getBoundingBox().size);
    return area.containsPoint(node->convertTouchToNodeSpace(touch));
}

}  // namespace ad
