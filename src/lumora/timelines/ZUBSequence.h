#pragma once
// The data of a scene file's timelines.

#include <array>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/RefVector.h"
#include "engine/base/Value.h"
#include "engine/base/Vec2.h"
#include "sceneformat/PropertyType.h"

namespace lumora {

// The value of a property at one moment, and how it changes until the next keyframe.
class ZUBKeyframe : public engine::Ref {
public:
    using EasingType = LumoraInfo::EasingType;
    using EasingOptions = std::array<float, 4>;

    static ZUBKeyframe* create() { return engine::createObject<ZUBKeyframe>(); }

    const engine::Value& getValue() const { return value_; }
    void setValue(engine::Value value) { value_ = std::move(value); }

    // Returns the sprite frame that is the keyframe's value, or null if the value is something else.
    engine::Ref* getObject() const { return object_; }
    void setObject(engine::Ref* object) { object_ = object; }

    float getTime() const { return time_; }  // seconds from the start of the timeline
    void setTime(float seconds) { time_ = seconds; }

    EasingType getEasingType() const { return easingType_; }
    void setEasingType(EasingType type) { easingType_ = type; }
    const EasingOptions& getEasingOpt() const { return easingOptions_; }
    void setEasingOpt(const EasingOptions& options) { easingOptions_ = options; }

    // The path to the next keyframe's position, as points that are passed at equal intervals of time. Empty
    // for a straight move.
    const std::vector<engine::Vec2>& getEqualPoints() const { return equalPoints_; }
    void setEqualPoints(std::vector<engine::Vec2> points) { equalPoints_ = std::move(points); }

private:
    engine::Value value_;
    engine::RefPtr<engine::Ref> object_;
    float time_ = 0;
    EasingType easingType_ = EasingType::Instant;
    EasingOptions easingOptions_{};
    std::vector<engine::Vec2> equalPoints_;
};

// The keyframes of one animated property of a node, or of one channel of a timeline. A channel has neither
// name nor type.
class ZUBSequenceProperty : public engine::Ref {
public:
    static ZUBSequenceProperty* create() { return engine::createObject<ZUBSequenceProperty>(); }

    const std::string& getName() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }
    LumoraInfo::PropertyType getType() const { return type_; }
    void setType(LumoraInfo::PropertyType type) { type_ = type; }

    // The keyframes, in the order of their times.
    engine::RefVector<ZUBKeyframe*>& getKeyframes() { return keyframes_; }
    const engine::RefVector<ZUBKeyframe*>& getKeyframes() const { return keyframes_; }

private:
    std::string name_;
    LumoraInfo::PropertyType type_ = LumoraInfo::PropertyType::Position;
    engine::RefVector<ZUBKeyframe*> keyframes_;
};

// A timeline of a scene file: its name, its length, and its channels for callbacks, sounds and vibration. A
// channel without keyframes is null.
class ZUBSequence : public engine::Ref {
public:
    static ZUBSequence* create() { return engine::createObject<ZUBSequence>(); }

    float getDuration() const { return duration_; }  // length in seconds
    void setDuration(float seconds) { duration_ = seconds; }
    const std::string& getName() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }
    int getSequenceId() const { return sequenceId_; }
    void setSequenceId(int id) { sequenceId_ = id; }
    // Returns the id of the timeline that follows this one, or -1 if none does.
    int getChainedSequenceId() const { return chainedSequenceId_; }
    void setChainedSequenceId(int id) { chainedSequenceId_ = id; }

    ZUBSequenceProperty* getCallbackChannel() const { return callbacks_; }
    void setCallbackChannel(ZUBSequenceProperty* channel) { callbacks_ = channel; }
    ZUBSequenceProperty* getSoundChannel() const { return sounds_; }
    void setSoundChannel(ZUBSequenceProperty* channel) { sounds_ = channel; }
    ZUBSequenceProperty* getWiseChannel() const { return wises_; }
    void setWiseChannel(ZUBSequenceProperty* channel) { wises_ = channel; }
    ZUBSequenceProperty* getShakeChannel() const { return shakes_; }
    void setShakeChannel(ZUBSequenceProperty* channel) { shakes_ = channel; }

private:
    float duration_ = 0;
    std::string name_;
    int sequenceId_ = 0;
    int chainedSequenceId_ = 0;
    engine::RefPtr<ZUBSequenceProperty> callbacks_, sounds_, wises_, shakes_;
};

}  // namespace lumora
