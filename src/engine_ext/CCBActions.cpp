/*
 * Turns the progress of a timed action into the picture index of a sprite.
 */
#include "engine_ext/CCBActions.h"

#include "engine_ext/WqFrameActionSprite.h"

bool CCBFrameIndexTo::init(float seconds, int from, int to) {
    from_ = from;
    to_ = to;
    return initWithDuration(seconds);
}

void CCBFrameIndexTo::update(float t) {
    auto* const sprite = dynamic_cast<WqFrameActionSprite*>(getTarget());
    const float index = engine::between(static_cast<float>(from_), static_cast<float>(to_), t);
    // The cast drops the fraction, so 2.9 still shows picture 2.
    if (sprite) sprite->setFrameIndex(static_cast<int>(index));
}
