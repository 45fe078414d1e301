#pragma once
// Which animations a skeleton plays, on tracks that lie over each other.

#include <list>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "skeleton/SkeletonData.h"

namespace skeleton {

struct Pose {
    std::vector<BonePose> bones;
    std::vector<SlotPose> slots;
    std::vector<int> drawOrder;  // slots, the hindmost first

    static Pose setupOf(const SkeletonData& data);
};

// An animation on a track. Lives until the track is cleared or turns to another one.
class TrackEntry {
public:
    // The empty animation is null; it lasts as long as what was there before fades. The start counts in the
    // time of the entry before.
    TrackEntry(const Animation* animation, float duration, bool loop, double start = 0)
        : animation_(animation), duration_(duration), loop_(loop), start_(start) {}

    // Seconds within the animation.
    float getAnimationStart() const { return 0; }
    float getAnimationEnd() const { return duration_; }

private:
    friend class AnimationState;

    double getEndOfRound() const;
    float getAnimationTime() const;
    void advance(double seconds, std::vector<std::string>& events);

    const Animation* animation_;
    float duration_;
    bool loop_;
    double start_;
    double time_ = 0;
    bool begun_ = false;
};

class AnimationState {
public:
    TrackEntry* setAnimation(int track, const Animation& animation, bool loop);

    // After the present one, which ends its round first, and so many seconds more. At once on an empty track.
    TrackEntry* addAnimation(int track, const Animation& animation, bool loop, float delay);

    // Adds nothing to the pose. What the track showed fades away over the mix time.
    void setEmptyAnimation(int track, float mix);
    void setEmptyAnimations(float mix);

    void clearTrack(int track) { tracks_.erase(track); }
    void clearTracks() { tracks_.clear(); }
    bool isEmpty() const { return tracks_.empty(); }

    // The names of events passed on the way are appended.
    void update(float seconds, std::vector<std::string>& events);

    // Lays the tracks over the pose, lower ones first.
    void apply(const SkeletonData& data, Pose& pose) const;

private:
    struct Track {
        std::list<TrackEntry> entries;      // at least one; the first plays, the others wait
        std::optional<TrackEntry> leaving;  // fades while the first one is empty and has not ended
    };

    std::map<int, Track> tracks_;
};

}  // namespace skeleton
