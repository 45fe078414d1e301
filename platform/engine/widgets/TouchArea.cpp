/*
 * Walks up the parents to tell whether a node shows, and tests touches in the node's own
 * coordinates, whatever its position or scale.
 */
#include "engine/widgets/TouchArea.h"

#include "engine/widgets/ScrollView.h"

namespace engine {

bool isShown(const Node* node) {
    for (; node; node = node->getParent()) {
        if (!node->isVisible()) return false;
    }
    return true;
}

bool isTouchOn(const Node* node, const Touch* touch) {
    return Rect({}, node->getContentSize()).containsPoint(node->convertTouchToNodeSpace(touch)) &&
           ScrollView::isShownAt(node, touch);
}

}  // namespace engine
