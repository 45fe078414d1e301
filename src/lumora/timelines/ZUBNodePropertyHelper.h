#pragma once
// What the timelines know of node properties: their values, their actions and how they are set at once.

#include <string>

#include "engine/base/Value.h"
#include "engine/base/Vec2.h"
#include "sceneformat/PropertyType.h"

namespace engine {
class FiniteAction;
class Node;
class Ref;
}  // namespace engine

namespace LumoraInfo {
class Value;
}

namespace skeleton {
class SkeletonNode;
}

namespace lumora {

class ZUBAnimationManager;
class ZUBKeyframe;

// The texts of a scene file, which its values name by number.
class CachedStrings {
public:
    virtual ~CachedStrings() = default;
    virtual const std::string& readCachedString(int index) const = 0;  // empty for one that the file lacks
};

class ZUBNodePropertyHelper {
public:
    static bool canAnimate(const std::string& property);

    // Null for types that are not animated. Base values of positions also hold corner and units.
    static engine::Value assignProtobufToCCValue(const CachedStrings& reader, LumoraInfo::PropertyType type,
                                                 const LumoraInfo::Value& value, bool isBaseValue);

    // The way from one keyframe, or from the start of the timeline, to the next. Null for an unknown
    // property, with a log line. Without a node, "position" cannot be had and no manager is needed.
    static engine::FiniteAction* getAction(ZUBAnimationManager* manager, const ZUBKeyframe* from,
                                           const ZUBKeyframe* to, const std::string& property,
                                           engine::Node* node);

    static void setAnimatedProperty(ZUBAnimationManager* manager, const std::string& property,
                                    engine::Node* node, const engine::Value& value, engine::Ref* object);

    // A keyframe's position in points, by the corner and the units of the node's base value.
    static engine::Vec2 getPosition(const ZUBAnimationManager& manager, engine::Node* node,
                                    engine::Vec2 value);
};

// The first two numbers of a list.
engine::Vec2 toPoint(const engine::Value& list);

// Shows the first pose of an animation, standing still; an empty name or "Null" takes the skeleton out of all
// animations.
void handleSkeletonAnimation(skeleton::SkeletonNode& node, const std::string& name);

}  // namespace lumora
