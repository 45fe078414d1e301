#pragma once
// What tools ask of skeleton files before any node is made of them.

#include <string>

#include "skeleton/Atlas.h"

namespace spine {

struct SkeletonRenderer {
    // False only for a skeleton of another generation: missing and damaged ones count as available.
    static bool spineFileAvailable(const std::string& skeletonFile, const std::string& atlasFile);

    // Makes every region of an atlas a sprite frame, under its name and ".png".
    static void createSpriteFrame(const skeleton::Atlas& atlas);
};

}  // namespace spine

namespace spine4 {

struct SkeletonRenderer {
    static bool spineFileAvailable(const std::string& skeletonFile, const std::string& atlasFile);
};

}  // namespace spine4
