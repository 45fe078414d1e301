#include "engine/scene/DrawPlace.h"

#include <algorithm>

#include "engine/scene/Node.h"

namespace engine {

DrawPlace::DrawPlace(const Node* node) : globalZ_(node->globalZ_) {
    for (; node; node = node->parent_) path_.push_back({node->localZ_, !node->protected_, node->arrival_});
    path_.pop_back();
    std::reverse(path_.begin(), path_.end());
}

bool DrawPlace::isBehind(const DrawPlace& other) const {
    if (globalZ_ != other.globalZ_) return globalZ_ < other.globalZ_;
    const auto [mine, theirs] =
        std::mismatch(path_.begin(), path_.end(), other.path_.begin(), other.path_.end());
    if (mine == path_.end()) return theirs != other.path_.end() && theirs->z >= 0;
    // `other` is an ancestor of this node. Children with a negative z are drawn before their parent.
    if (theirs == other.path_.end()) return mine->z < 0;
    return *mine < *theirs;
}

}  // namespace engine
