/*
 * Keeps one cache for the whole program, created on first use and never destroyed; null animations
 * are ignored.
 */
#include "engine/drawing/AnimationCache.h"

namespace engine {

AnimationCache* AnimationCache::getInstance() {
    static AnimationCache* const only = new AnimationCache;
    return only;
}

void AnimationCache::add(Animation* animation, const std::string& name) {
    if (animation) animations_.insert(name, animation);
}

}  // namespace engine
