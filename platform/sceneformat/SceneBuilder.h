#pragma once
// Puts a scene file together in memory.

#include <string>
#include <unordered_map>

#include "sceneformat/PropertyType.h"
#include "sceneformat/SceneFile.pb.h"

namespace LumoraInfo {

// The messages can be changed by hand as well, except for the texts.
class SceneBuilder {
public:
    // No timeline starts until the file says so.
    explicit SceneBuilder(const std::string& rootClass = "CCNode");

    ZubFile file;
    Node& root() { return *file.mutable_root(); }

    // The index of a text, which stands in the file once. The first is the empty one.
    int string(const std::string& text);

    Node& addChild(Node& parent, const std::string& className);

    // The value of a new property, to be filled in.
    Value& add(Node& node, PropertyType type, const std::string& name);
    Value& addOverride(Node& node, PropertyType type, const std::string& name);

private:
    Value& fill(Property& property, PropertyType type, const std::string& name);

    std::unordered_map<std::string, int> indexes_;
};

}  // namespace LumoraInfo
