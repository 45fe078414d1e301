#include "lumora/timelines/GradualActions.h"

#include "engine_ext/PolygonClippingNode.h"

using namespace engine;

namespace lumora {

bool ZUBPolygonVertsAction::init(float seconds, const Corners& from, const Corners& to) {
    from_ = from;
    to_ = to;
    return initWithDuration(seconds);
}

void ZUBPolygonVertsAction::update(float t) {
    auto* const node = dynamic_cast<PolygonClippingNode*>(getTarget());
    if (!node) return;
    Corners corners = from_;
    for (size_t i = 0; i < std::min(from_.size(), to_.size()); ++i) {
        corners[i] = between(from_[i], to_[i], t);
    }
    node->setPolygonVerts(corners, false, false);
}

}  // namespace lumora
