#include "engine_ext/PolygonClippingNode.h"

#include <algorithm>

void PolygonClippingNode::setPolygonVerts(const std::vector<engine::Vec2>& corners, bool dropLast,
                                          bool reverse) {
    file_.clear();
    corners_ = corners;
    if (dropLast && !corners_.empty()) corners_.pop_back();
    if (reverse) std::reverse(corners_.begin(), corners_.end());
}
