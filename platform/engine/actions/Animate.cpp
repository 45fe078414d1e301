/*
 * Turns elapsed time into the index of a frame and gives the sprite a new frame only when the
 * index changes. The start shows frame 0 without that comparison, since `shown_` may be left over
 * from an earlier run.
 */
#include "engine/actions/Animate.h"

#include <algorithm>

#include "engine/drawing/Sprite.h"

namespace engine {

bool Animate::init(const Animation* animation) {
    // Null is accepted for the sake of `clone`, which fills the empty copy itself.
    if (!animation) return true;
    frames_ = animation->getFrames();
    delay_ = animation->getDelay();
    loops_ = animation->getLoops();
    setDuration(static_cast<double>(frames_.size()) * delay_ * loops_);
    return true;
}

Animate* Animate::clone() const {
    Animate* copy = create(nullptr);
    if (!copy) return nullptr;
    copy->frames_ = frames_;
    copy->delay_ = delay_;
    copy->loops_ = loops_;
    copy->setDuration(getExactDuration());
    return copy;
}

void Animate::startWithTarget(Node* target) {
    IntervalAction::startWithTarget(target);
    if (!frames_.empty()) showFrame(0);
}

void Animate::show(double elapsed) {
    if (frames_.empty()) return;
    size_t index = frames_.size() - 1;
    if (!isOverAt(elapsed)) {
        // Easing may go back before the start.
        const double shown = std::max(elapsed + tolerance, 0.0);
        // With 4 frames of 0.1 s, 0.5 s gives 5 % 4 = frame 1 of the second loop. The tolerance
        // keeps a time just short of a frame's start from showing the frame before. A delay of 0
        // makes the duration 0, which counts as over, so there is no division by it.
        index = static_cast<size_t>(shown / delay_) % frames_.size();
    }
    if (index != shown_) showFrame(index);
}

void Animate::showFrame(size_t index) {
    shown_ = index;
    if (auto* sprite = dynamic_cast<Sprite*>(getTarget())) sprite->setSpriteFrame(frames_[index]);
}

}  // namespace engine
