#pragma once
// A skeleton that can be set to any moment of an animation, for scene editors. It exists for the skeletons of
// both namespaces, spine and spine4.

#include <algorithm>
#include <string>
#include <utility>

#include "engine/actions/Action.h"
#include "engine_ext/SpineActionInstant.h"

// A skeleton node that stands still until setAutoPlay starts it.
template <class Skeleton>
class EditorSkeleton : public Skeleton {
public:
    static EditorSkeleton* createWithData(skeleton::SkeletonData* data) {
        return engine::createObject<EditorSkeleton>(data);
    }

    // Makes a node from a skeleton file, an atlas (or the name of the atlas's file) and a scale.
    // createWithJsonFile and createWithBinaryFile do the same: both read JSON and binary files.
    template <class... Source>
    static EditorSkeleton* createWithJsonFile(Source&&... source) {
        return engine::createObject<EditorSkeleton>(std::forward<Source>(source)...);
    }
    template <class... Source>
    static EditorSkeleton* createWithBinaryFile(Source&&... source) {
        return createWithJsonFile(std::forward<Source>(source)...);
    }

    // setDataFile and setAtlasFile only store the names. setAnimationScale then reads both files.
    void setDataFile(const std::string& name) { dataFile_ = name; }
    void setAtlasFile(const std::string& name) { atlasFile_ = name; }
    void setAnimationScale(float scale) { this->changeSkeleton(dataFile_, atlasFile_, scale); }

    void step(float seconds) { this->update(seconds); }

    // Shows the pose at the frame's time, or the setup pose if the animation is unknown. Times below 0 count
    // as 0. Times after the end count as the end, unless the frame loops.
    void setFrame(const SkeletonFrame& frame) {
        frame_ = frame;
        const skeleton::Animation* const animation = this->findAnimation(frame.animationName);
        if (!animation) {
            this->setToSetupPose();
            this->setEmptyAnimation(0, 0);
            this->update(0);
            return;
        }
        this->setAnimation(0, frame.animationName, frame.loop);
        const float time = std::max(0.0f, frame.time);
        this->update(frame.loop ? time : std::min(time, animation->duration));
    }

    // If `on` is true, plays the animation from the frame that was set last. If false, stops at that frame.
    void setAutoPlay(bool on) {
        autoPlay_ = on;
        rewind();
        on ? this->scheduleUpdate() : this->unscheduleUpdate();
        setFrame(SkeletonFrame(frame_));
    }

    // Removes all animations and shows the setup pose.
    void rewind() {
        this->clearTracks();
        this->setToSetupPose();
    }

    void onEnter() override {
        Skeleton::onEnter();
        if (!autoPlay_) this->unscheduleUpdate();
    }

protected:
    void initialize() override {
        Skeleton::initialize();
        autoPlay_ = false;
        this->unscheduleUpdate();
    }

private:
    std::string dataFile_, atlasFile_;
    SkeletonFrame frame_;
    bool autoPlay_ = false;
};

namespace spine4 {
using EditorSkeletonAnimation = EditorSkeleton<SkeletonAnimation>;
}  // namespace spine4

namespace spine {
using EditorSkeletonAnimation = EditorSkeleton<SkeletonAnimation>;

// Plays the animation of a SkeletonFrame from the frame's time on. When the action ends, the skeleton shows
// its setup pose.
class SpineAction : public engine::IntervalAction {
public:
    static SpineAction* create(float seconds, const SkeletonFrame& frame);
    bool init(float seconds, const SkeletonFrame& frame);
    SpineAction* clone() const override { return create(getDuration(), frame_); }
    void startWithTarget(engine::Node* target) override;
    void stop() override;

private:
    SkeletonFrame frame_;
};
}  // namespace spine
