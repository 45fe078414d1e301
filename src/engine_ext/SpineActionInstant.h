#pragma once
// An action that starts an animation of a skeleton node, for the skeletons of both namespaces, spine and
// spine4.

#include <string>

#include "engine/actions/Action.h"
#include "skeleton/SkeletonAnimation.h"

// A moment of an animation, which a timeline tells a skeleton to show.
struct SkeletonFrame {
    std::string animationName;
    float time = 0;  // the moment in seconds; PlaySkeletonFrame ignores it
    bool loop = true;

    // Returns whether the frame names no animation. Such a frame ends all animations of the skeleton.
    bool isNone() const { return animationName.empty() || animationName == "Null"; }
};

// Starts the animation that the frame names, from its beginning. If the frame names none, ends all
// animations. Does nothing on nodes that are not a `Skeleton`.
template <class Skeleton>
class PlaySkeletonFrame : public engine::InstantAction {
public:
    static PlaySkeletonFrame* create(const SkeletonFrame& frame) {
        return engine::createObject<PlaySkeletonFrame>(frame);
    }
    bool init(const SkeletonFrame& frame) { return initWithSkeletonFrame(frame); }
    bool initWithSkeletonFrame(const SkeletonFrame& frame) {
        frame_ = frame;
        return true;
    }

    PlaySkeletonFrame* clone() const override { return create(frame_); }
    PlaySkeletonFrame* reverse() const override { return clone(); }

    void update(float /*t*/) override {
        auto* node = dynamic_cast<Skeleton*>(getTarget());
        if (!node) return;
        if (frame_.isNone()) {
            node->setEmptyAnimations(0);
            node->update(0);
            return;
        }
        node->clearTracks();
        node->setToSetupPose();
        node->setAnimation(0, frame_.animationName, frame_.loop);
        node->scheduleUpdate();
    }

private:
    SkeletonFrame frame_;
};

namespace spine {
using ::SkeletonFrame;
using SpineActionInstant = PlaySkeletonFrame<SkeletonAnimation>;
}  // namespace spine

namespace spine4 {
using ::SkeletonFrame;
using SpineActionInstant = PlaySkeletonFrame<SkeletonAnimation>;
}  // namespace spine4
