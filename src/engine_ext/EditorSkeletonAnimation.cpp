/*
 * Plays a skeleton's animation while a timed action runs and returns it to the setup pose when the
 * action stops.
 */
#include "engine_ext/EditorSkeletonAnimation.h"

namespace spine {

SpineAction* SpineAction::create(float seconds, const SkeletonFrame& frame) {
    return engine::createObject<SpineAction>(seconds, frame);
}

bool SpineAction::init(float seconds, const SkeletonFrame& frame) {
    frame_ = frame;
    return initWithDuration(seconds);
}

void SpineAction::startWithTarget(engine::Node* target) {
    if (auto* const skeleton = dynamic_cast<EditorSkeletonAnimation*>(target)) {
        // The frame must be set first, because setAutoPlay rewinds the skeleton and then shows the
        // frame that was stored last.
        skeleton->setFrame(frame_);
        skeleton->setAutoPlay(true);
    }
    IntervalAction::startWithTarget(target);
}

void SpineAction::stop() {
    if (auto* const skeleton = dynamic_cast<EditorSkeletonAnimation*>(getTarget())) {
        skeleton->rewind();
        skeleton->update(0);
    }
    IntervalAction::stop();
}

}  // namespace spine
