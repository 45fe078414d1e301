#include "sdk/ads/pages/AdCommonUtils.h"

#include "engine/base/Clock.h"
#include "engine/events/Touch.h"
#include "engine/scene/Node.h"

namespace ad {

int64_t AdCommonUtils::millisecondNow() {
    return engine::Clock::milliseconds();
}

// Tells whether the touch is on the node. The touch is measured without the node's own scale, the size of the
// node with it.
bool AdCommonUtils::isTouchInNode(const engine::Touch* touch, const engine::Node* node) {
    const engine::Rect area({}, node->getBoundingBox().size);
    return area.containsPoint(node->convertTouchToNodeSpace(touch));
}

}  // namespace ad
