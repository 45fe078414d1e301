/*
 * Reaches the percentage through a checked cast at each call, so a null or other node reads as 0.
 */
#include "engine/actions/Progress.h"

#include "engine/widgets/ProgressTimer.h"

namespace engine {

float ProgressTo::read(const Node* node) {
    const auto* timer = dynamic_cast<const ProgressTimer*>(node);
    return timer ? timer->getPercentage() : 0;
}

void ProgressTo::write(Node* node, float percentage) {
    if (auto* timer = dynamic_cast<ProgressTimer*>(node)) timer->setPercentage(percentage);
}

}  // namespace engine
