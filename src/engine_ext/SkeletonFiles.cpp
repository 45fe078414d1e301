/*
 * Compares the version stored in a skeleton file with the one that the SkeletonAnimation of the
 * same namespace declares, and registers atlas regions as sprite frames.
 */
#include "engine_ext/SkeletonFiles.h"

#include "engine/drawing/SpriteFrameCache.h"
#include "skeleton/SkeletonAnimation.h"

namespace {

bool isAvailable(const std::string& file, const char* runtimeVersion) {
    // When no version can be read, value_or puts in `runtimeVersion`, which is then compared with
    // itself, so the result is true.
    return skeleton::SkeletonData::readVersion(file).value_or(runtimeVersion) == runtimeVersion;
}

}  // namespace

namespace spine {

bool SkeletonRenderer::spineFileAvailable(const std::string& skeletonFile, const std::string& /*atlasFile*/) {
    return isAvailable(skeletonFile, SkeletonAnimation::runtimeVersion);
}

void SkeletonRenderer::createSpriteFrame(const skeleton::Atlas& atlas) {
    for (const skeleton::AtlasRegion& region : atlas.getRegions())
        engine::SpriteFrameCache::getInstance()->add(region.frame, region.name + ".png");
}

}  // namespace spine

namespace spine4 {

bool SkeletonRenderer::spineFileAvailable(const std::string& skeletonFile, const std::string& /*atlasFile*/) {
    return isAvailable(skeletonFile, SkeletonAnimation::runtimeVersion);
}

}  // namespace spine4
