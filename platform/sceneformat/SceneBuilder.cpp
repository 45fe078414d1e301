#include "sceneformat/SceneBuilder.h"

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

Value& SceneBuilder::fill(Property& property, PropertyType type, const std::string& name) {
    property.set_type(static_cast<int>(type));
    property.set_name(string(name));
    return *property.mutable_value();
}

}  // namespace LumoraInfo
