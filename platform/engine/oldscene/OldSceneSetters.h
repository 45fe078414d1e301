#pragma once

#include <string>
#include <unordered_map>

#include "engine/oldscene/OldSceneLoader.h"

namespace engine {

// A table of properties by name, each with the function that sets it.
template <class T>
using OldSceneSetters = std::unordered_map<std::string, void (*)(T& node, const OldSceneValue& value)>;

// Sets the property `name` of the node. Returns false when the property is not in the table.
template <class T>
bool setFrom(const OldSceneSetters<T>& setters, T& node, const std::string& name,
             const OldSceneValue& value) {
    const auto setter = setters.find(name);
    if (setter == setters.end()) return false;
    setter->second(node, value);
    return true;
}

}  // namespace engine
