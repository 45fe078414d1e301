#include "sceneformat/SceneBuilder.h"

#include <algorithm>

namespace LumoraInfo {

SceneBuilder::SceneBuilder(const std::string& rootClass) {
    string("");
    file.set_autoplaysequenceid(-1);
    root().set_classname(string(rootClass));
}

int SceneBuilder::string(const std::string& text) {
    const auto [found, isNew] = indexes_.try_emplace(text, file.stringcache_size());
    if (isNew) file.add_stringcache(text);
    return found->second;
}

Node& SceneBuilder::addChild(Node& parent, const std::string& className) {
    Node& child = *parent.add_children();
    child.set_classname(string(className));
    return child;
}

Value& SceneBuilder::add(Node& node, PropertyType type, const std::string& name) {
    return fill(*node.add_properties(), type, name);
}

Value& SceneBuilder::addOverride(Node& node, PropertyType type, const std::string& name) {
    return fill(*node.add_extraproperties(), type, name);
}

Sequences& SceneBuilder::addTimeline(int id, const std::string& name, float seconds) {
    Sequences& timeline = *file.add_sequences();
    timeline.set_sequenceid(id);
    timeline.set_name(string(name));
    timeline.set_duration(seconds);
    timeline.set_chainedsequenceid(-1);
    return timeline;
}

SequenceProperty& SceneBuilder::addTrack(Node& node, int timeline, PropertyType type,
                                         const std::string& name) {
    auto& timelines = *node.mutable_animatedproperties();
    const auto known = std::ranges::find(timelines, timeline,
                                         [](const SequencePropertyMap& one) { return one.sequenceid(); });
    SequencePropertyMap& tracks = known == timelines.end() ? *timelines.Add() : *known;
    tracks.set_sequenceid(timeline);
    SequenceProperty& track = *tracks.add_properties();
    track.set_type(static_cast<int>(type));
    track.set_name(string(name));
    return track;
}

Value& SceneBuilder::addKeyframe(SequenceProperty& track, float time) {
    Keyframe& keyframe = *track.add_keyframes();
    keyframe.set_time(time);
    keyframe.mutable_easing()->set_type(static_cast<int>(EasingType::Linear));
    return *keyframe.mutable_value();
}

Value& SceneBuilder::fill(Property& property, PropertyType type, const std::string& name) {
    property.set_type(static_cast<int>(type));
    property.set_name(string(name));
    return *property.mutable_value();
}

}  // namespace LumoraInfo
