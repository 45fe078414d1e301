/*
 * Fills the messages of a scene file from the top down: a timeline, then a property in a node's
 * map, then its keyframes. Each function appends one message and returns a reference to it inside
 * its parent, so callers can set further fields, and the scene must outlive the reference.
 */
#pragma once
// Adds timelines to scene files that tests put together.

#include <string>

#include "lumora/reader/SceneTest.h"

namespace lumora {

inline LumoraInfo::Sequences& addTimeline(SceneBuilder& scene, int id, const std::string& name,
                                          float duration) {
    LumoraInfo::Sequences& timeline = *scene.file.add_sequences();
    timeline.set_sequenceid(id);
    timeline.set_name(scene.string(name));
    timeline.set_duration(duration);
    // -1 means that no timeline follows. 0 would not do, since a timeline may have that id.
    timeline.set_chainedsequenceid(-1);
    return timeline;
}

inline LumoraInfo::SequenceProperty& addProperty(SceneBuilder& scene, LumoraInfo::SequencePropertyMap& map,
                                                 PropertyType type, const std::string& name) {
    LumoraInfo::SequenceProperty& property = *map.add_properties();
    property.set_type(static_cast<int>(type));
    property.set_name(scene.string(name));
    return property;
}

inline LumoraInfo::Keyframe& addKeyframe(LumoraInfo::SequenceProperty& property, float time) {
    LumoraInfo::Keyframe& keyframe = *property.add_keyframes();
    keyframe.set_time(time);
    // Type 1 is the plain course: a quarter of the way after a quarter of the time.
    keyframe.mutable_easing()->set_type(1);
    return keyframe;
}

inline LumoraInfo::Keyframe& addKeyframe(LumoraInfo::SequenceProperty& property, float time, float x,
                                         float y) {
    LumoraInfo::Keyframe& keyframe = addKeyframe(property, time);
    // The first call creates the vector and the second returns the same one. It is present even
    // when x and y are both 0.
    keyframe.mutable_value()->mutable_vec2()->set_x(x);
    keyframe.mutable_value()->mutable_vec2()->set_y(y);
    return keyframe;
}

}  // namespace lumora
