#pragma once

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
    std::vector<int> drawOrder;  // indexes of the slots; the first one is drawn behind all others

    static Pose setupOf(const SkeletonData& data);
};

// An animation that plays on a track or waits there. Destroyed when the track is cleared or has gone on to
// another animation.
class TrackEntry {
public:
    // A null `animation` is the empty animation; `duration` is then the time in which the previous animation
    // fades out. `start` is the number of seconds from the beginning of the previous entry to that of this
    // entry.
    TrackEntry(const Animation* animation, float duration, bool loop, double start = 0)
        : animation_(animation), duration_(duration), loop_(loop), start_(start) {}

    // An animation is always played whole: getAnimationStart returns 0, getAnimationEnd the duration in
    // seconds.
    float getAnimationStart() const { return 0; }
    float getAnimationEnd() const { return duration_; }

private:
    friend class AnimationState;

    double getEndOfRound() const;
    float getAnimationTime() const;
    void advance(double seconds, std::list<std::string>& events);

    const Animation* animation_;
    float duration_;
    bool loop_;
    double start_;
    double time_ = 0;
    bool begun_ = false;
};

// Plays the animations of a skeleton, on several tracks at once. A track overrides those with lower numbers.
class AnimationState {
public:
    TrackEntry* setAnimation(int track, const Animation& animation, bool loop);

    // Plays an animation `delay` seconds after the track's last animation has ended. If that last animation
    // is a loop, it ends with its present round, or with its first one if it has not begun yet. On an empty
    // track the new animation begins at once.
    TrackEntry* addAnimation(int track, const Animation& animation, bool loop, float delay);

    // Plays the empty animation, which does not change the pose. What the track showed fades out within `mix`
    // seconds.
    void setEmptyAnimation(int track, float mix);
    void setEmptyAnimations(float mix);  // calls `setEmptyAnimation` for every track in use

    void clearTrack(int track) { tracks_.erase(track); }
    void clearTracks() { tracks_.clear(); }
    bool isEmpty() const { return tracks_.empty(); }

    // Moves all tracks on by this many seconds.
    void update(float seconds);

    // Returns the name of the next event that an update has reached, and forgets it. A track that is cleared
    // or gets another animation loses the events that have not been taken yet.
    std::optional<std::string> takeEvent();

    // Lets the tracks change the pose, the track with the lowest number first.
    void apply(const SkeletonData& data, Pose& pose) const;

private:
    struct Track {
        std::list<TrackEntry> entries;      // never empty; the first one plays, the others wait
        std::optional<TrackEntry> leaving;  // the animation that fades out while the empty animation plays
        std::list<std::string> events;      // names of the events that have been reached and not taken yet
    };

    std::map<int, Track> tracks_;
};

}  // namespace skeleton
