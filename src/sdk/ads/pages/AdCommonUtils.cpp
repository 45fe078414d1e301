#include "sdk/ads/pages/AdCommonUtils.h"

#include "engine/base/Clock.h"
#include "engine/events/Touch.h"
#include "engine/scene/Node.h"

namespace ad {

int64_t AdCommonUtils::millisecondNow() {
    return engine::Clock::milliseconds();
}

// Compares the touch in the node's own space, where the node's scale does not count, with the node's size in
// its parent, where it does.
bool AdCommonUtils::isTouchInNode(const engine::Touch* touch, const engine::Node* node) {
    const engine::Rect area({}, node->getBoundingBox().size);
    return area.containsPoint(node->convertTouchToNodeSpace(touch));
}

}  // namespace ad
