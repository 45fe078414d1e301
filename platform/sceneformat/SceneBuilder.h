#pragma once

#include <string>
#include <unordered_map>

#include "sceneformat/PropertyType.h"
#include "sceneformat/SceneFile.pb.h"

namespace LumoraInfo {

// Builds a scene file in memory. You may also change `file` directly, except for its list of texts,
// `stringCache`.
class SceneBuilder {
public:
    // Makes a file with a root node and nothing else. No timeline starts by itself until `autoPlaySequenceId`
    // names one.
    explicit SceneBuilder(const std::string& rootClass = "CCNode");

    ZubFile file;
    Node& root() { return *file.mutable_root(); }

    // Returns the index of a text in `stringCache`, where it adds new texts. The empty text has index 0.
    int string(const std::string& text);

    Node& addChild(Node& parent, const std::string& className);

    // Adds a property to a node and returns its value, which the caller fills in.
    Value& add(Node& node, PropertyType type, const std::string& name);
    // Adds a property to `extraProperties`. If the node is the root, files that nest this file may then
    // override the property. If the node nests another file, the new value overrides the property in that
    // file.
    Value& addOverride(Node& node, PropertyType type, const std::string& name);

    // Adds a timeline. No other timeline starts at its end, unless the caller sets `chainedSequenceId`.
    Sequences& addTimeline(int id, const std::string& name, float seconds);
    // Adds what a timeline does with a property of a node. The caller adds the keyframes.
    SequenceProperty& addTrack(Node& node, int timeline, PropertyType type, const std::string& name);
    // Adds a keyframe and returns its value. The property changes evenly from there to the next keyframe.
    static Value& addKeyframe(SequenceProperty& track, float time);

private:
    Value& fill(Property& property, PropertyType type, const std::string& name);

    std::unordered_map<std::string, int> indexes_;
};

}  // namespace LumoraInfo
