#pragma once
// Checks the version of skeleton files, and makes sprite frames from their atlases.

#include <string>

#include "skeleton/Atlas.h"

namespace spine {

struct SkeletonRenderer {
    // Returns whether the skeletons of this namespace can read the version of the skeleton file. Also returns
    // true for missing and damaged files.
    static bool spineFileAvailable(const std::string& skeletonFile, const std::string& atlasFile);

    // Adds a sprite frame for each region of the atlas, named after the region, with ".png" at the end.
    static void createSpriteFrame(const skeleton::Atlas& atlas);
};

}  // namespace spine

namespace spine4 {

struct SkeletonRenderer {
    static bool spineFileAvailable(const std::string& skeletonFile, const std::string& atlasFile);
};

}  // namespace spine4
