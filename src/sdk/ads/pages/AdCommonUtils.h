#pragma once

#include <cstdint>

namespace engine {
class Node;
class Touch;
}  // namespace engine

namespace ad {

// Small helpers for ads: the time, and whether a touch is on a node.
class AdCommonUtils {
public:
    static int64_t millisecondNow();  // milliseconds since 1970
    static bool isTouchInNode(const engine::Touch* touch, const engine::Node* node);
};

}  // namespace ad
