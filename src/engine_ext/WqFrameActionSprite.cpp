/*
 * Joins prefix and index without padding, so "run" and 3 give "run3.png", and shows the frame that
 * the cache finds under that name.
 */
#include "engine_ext/WqFrameActionSprite.h"

#include "engine/drawing/SpriteFrameCache.h"

void WqFrameActionSprite::setFrameIndex(int index) {
    index_ = index;
    updateFramePrefixAndIndex();
}

void WqFrameActionSprite::updateFramePrefixAndIndex() {
    const std::string name = prefix_ + std::to_string(index_) + ".png";
    setSpriteFrame(engine::SpriteFrameCache::getInstance()->find(name));
}
