/*
 * Collects the sprite frames of an animation, skipping null ones, so it may hold fewer frames than
 * were passed.
 */
#include "engine/drawing/Animation.h"

namespace engine {

bool Animation::init(const std::vector<SpriteFrame*>& frames, float delay, uint32_t loops) {
    for (SpriteFrame* frame : frames) addFrame(frame);
    delay_ = delay;
    loops_ = loops;
    return true;
}

void Animation::addFrame(SpriteFrame* frame) {
    if (frame) frames_.pushBack(frame);
}

}  // namespace engine
