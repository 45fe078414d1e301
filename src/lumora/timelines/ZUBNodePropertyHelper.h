#pragma once
// What the timelines know of node properties: their values, their actions and how they are set at once.

#include <string>

#include "engine/base/Value.h"
#include "sceneformat/PropertyType.h"

namespace engine {
class FiniteAction;
class Node;
class Ref;
}  // namespace engine

namespace LumoraInfo {
class Value;
}

namespace lumora {

class ZUBAnimationManager;
class ZUBKeyframe;
class ZUBReader;

class ZUBNodePropertyHelper {
public:
    // Null for types that are not animated. Base values of positions also hold corner and units.
    static engine::Value assignProtobufToCCValue(const ZUBReader& reader, LumoraInfo::PropertyType type,
                                                 const LumoraInfo::Value& value, bool isBaseValue);

    // The way from one keyframe to the next. Null for an unknown property, with a log line.
    static engine::FiniteAction* getAction(ZUBAnimationManager* manager, ZUBKeyframe* from, ZUBKeyframe* to,
                                           const std::string& property, engine::Node* node);

    static void setAnimatedProperty(ZUBAnimationManager* manager, const std::string& property,
                                    engine::Node* node, const engine::Value& value, engine::Ref* object);
};

}  // namespace lumora
