#include "skeleton/AnimationState.h"

#include <cmath>
#include <numeric>

namespace skeleton {

namespace {

float between(float from, float to, float share) {
    return from + (to - from) * share;
}
engine::Vec2 between(engine::Vec2 from, engine::Vec2 to, float share) {
    return {between(from.x, to.x, share), between(from.y, to.y, share)};
}
engine::ColorF between(engine::ColorF from, engine::ColorF to, float share) {
    return {between(from.r, to.r, share), between(from.g, to.g, share), between(from.b, to.b, share),
            between(from.a, to.a, share)};
}

// Calls `set` with the value that the keys give for `time`. Does nothing if `time` is before the first key.
template <class Value, class Set>
void show(const Keys<Value>& keys, float time, Set set) {
    const Key<Value>* const key = keys.reachedAt(time);
    if (!key) return;
    const Key<Value>* const next = key + 1;
    if (next == keys.data() + keys.size()) return set(key->value);
    const float share = (time - key->time) / (next->time - key->time);
    set(between(key->value, next->value, key->curve.at(share)));
}

void show(const Animation& animation, float time, const SkeletonData& data, Pose& pose) {
    for (const BoneKeys& keys : animation.bones) {
        const BonePose& setup = data.bones[size_t(keys.bone)].setup;
        BonePose& bone = pose.bones[size_t(keys.bone)];
        show(keys.rotate, time, [&](float angle) { bone.rotation = setup.rotation + angle; });
        show(keys.move, time, [&](engine::Vec2 way) { bone.position = setup.position + way; });
        show(keys.scale, time, [&](engine::Vec2 scale) {
            bone.scale = {setup.scale.x * scale.x, setup.scale.y * scale.y};
        });
    }
    for (const SlotKeys& keys : animation.slots) {
        SlotPose& slot = pose.slots[size_t(keys.slot)];
        if (const Key<int>* const key = keys.picture.reachedAt(time)) slot.picture = key->value;
        show(keys.color, time, [&](engine::ColorF color) { slot.color = color; });
    }
    if (const auto* const key = animation.drawOrder.reachedAt(time)) pose.drawOrder = key->value;
}

// Blends two poses: `share` is 0 for `from` and 1 for `to`. Pictures and drawing order are those of `from`.
Pose between(Pose from, const Pose& to, float share) {
    for (size_t i = 0; i < from.bones.size(); ++i) {
        BonePose& bone = from.bones[i];
        bone.position = between(bone.position, to.bones[i].position, share);
        bone.rotation = between(bone.rotation, to.bones[i].rotation, share);
        bone.scale = between(bone.scale, to.bones[i].scale, share);
    }
    for (size_t i = 0; i < from.slots.size(); ++i)
        from.slots[i].color = between(from.slots[i].color, to.slots[i].color, share);
    return from;
}

}  // namespace

Pose Pose::setupOf(const SkeletonData& data) {
    Pose pose;
    for (const Bone& bone : data.bones) pose.bones.push_back(bone.setup);
    for (const Slot& slot : data.slots) pose.slots.push_back(slot.setup);
    pose.drawOrder.resize(data.slots.size());
    std::iota(pose.drawOrder.begin(), pose.drawOrder.end(), 0);
    return pose;
}

// ---- Entries of a track

double TrackEntry::getEndOfRound() const {
    if (!loop_ || duration_ <= 0) return std::max<double>(duration_, time_);
    return std::max(1.0, std::ceil(time_ / duration_)) * duration_;
}

float TrackEntry::getAnimationTime() const {
    const bool turns = loop_ && duration_ > 0;
    return static_cast<float>(turns ? std::fmod(time_, duration_) : std::min<double>(time_, duration_));
}

void TrackEntry::advance(double seconds, std::list<std::string>& events) {
    const double before = begun_ ? time_ : -1;
    begun_ = true;
    time_ += seconds;
    if (!animation_) return;

    const double round = loop_ ? duration_ : 0;
    const double last = round > 0 ? std::floor(time_ / round) : 0;
    const double first = round > 0 ? std::max(0.0, std::floor(before / round)) : 0;
    // If a loop has gone through many rounds since the last update, reports only the events of the last two.
    for (const double turn : {last - 1, last}) {
        if (turn < first) continue;
        for (const Event& event : animation_->events) {
            const double time = turn * round + event.time;
            if (time > before && time <= time_) events.push_back(event.name);
        }
    }
}

// ---- Tracks

TrackEntry* AnimationState::setAnimation(int track, const Animation& animation, bool loop) {
    Track& target = tracks_[track];
    target = {};
    return &target.entries.emplace_back(&animation, animation.duration, loop);
}

TrackEntry* AnimationState::addAnimation(int track, const Animation& animation, bool loop, float delay) {
    const auto found = tracks_.find(track);
    if (found == tracks_.end()) return setAnimation(track, animation, loop);
    std::list<TrackEntry>& entries = found->second.entries;
    const double start = entries.back().getEndOfRound() + std::max(0.0f, delay);
    return &entries.emplace_back(&animation, animation.duration, loop, start);
}

void AnimationState::setEmptyAnimation(int track, float mix) {
    Track& target = tracks_[track];
    TrackEntry empty(nullptr, std::max(0.0f, mix), false);
    if (!target.entries.empty()) {
        const TrackEntry& shown = target.entries.front();
        if (shown.animation_) {
            target.leaving = shown;
        } else {  // what fades already goes on from where it is, and what has faded stays away
            const bool fades = shown.time_ < shown.duration_;
            empty.time_ = fades ? shown.time_ / shown.duration_ * empty.duration_ : empty.duration_;
        }
    }
    target.events.clear();
    target.entries = {empty};
}

void AnimationState::setEmptyAnimations(float mix) {
    for (const auto& [track, unused] : tracks_) setEmptyAnimation(track, mix);
}

void AnimationState::update(float seconds) {
    for (auto& [number, track] : tracks_) {
        std::list<TrackEntry>& entries = track.entries;
        if (track.leaving) track.leaving->time_ += seconds;
        double left = seconds;
        while (entries.size() > 1) {
            const double wait = std::next(entries.begin())->start_ - entries.front().time_;
            if (wait > left) break;
            entries.front().advance(std::max(0.0, wait), track.events);
            left -= std::max(0.0, wait);
            entries.pop_front();
            track.leaving.reset();
        }
        entries.front().advance(left, track.events);
    }
}

std::optional<std::string> AnimationState::takeEvent() {
    for (auto& [number, track] : tracks_) {
        if (track.events.empty()) continue;
        std::string event = std::move(track.events.front());
        track.events.pop_front();
        return event;
    }
    return std::nullopt;
}

void AnimationState::apply(const SkeletonData& data, Pose& pose) const {
    for (const auto& [number, track] : tracks_) {
        const TrackEntry& entry = track.entries.front();
        if (entry.animation_) {
            show(*entry.animation_, entry.getAnimationTime(), data, pose);
        } else if (track.leaving && entry.time_ < entry.duration_) {
            Pose before = pose;
            show(*track.leaving->animation_, track.leaving->getAnimationTime(), data, before);
            pose = between(std::move(before), pose, static_cast<float>(entry.time_ / entry.duration_));
        }
    }
}

}  // namespace skeleton
