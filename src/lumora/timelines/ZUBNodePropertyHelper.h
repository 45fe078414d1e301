#pragma once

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

// The texts of a scene file. Values in the file refer to them by number.
class CachedStrings {
public:
    virtual ~CachedStrings() = default;
    // Returns the text with this number, or an empty text if there is none.
    virtual const std::string& readCachedString(int index) const = 0;
};

// What timelines know of the properties of nodes: how values are read from a scene file, set and animated.
class ZUBNodePropertyHelper {
public:
    static bool canAnimate(const std::string& property);

    // Says what happens to an animated property of this type when a timeline starts that does not animate it.
    // True: the property gets back the value from the scene file. False: it keeps the value that the last
    // timeline gave it.
    static bool hasBaseValue(LumoraInfo::PropertyType type);

    // Converts a value of a scene file. Returns a null value for types that cannot be animated. With
    // `isBaseValue`, a position keeps its corner and units, too.
    static engine::Value assignProtobufToCCValue(const CachedStrings& reader, LumoraInfo::PropertyType type,
                                                 const LumoraInfo::Value& value, bool isBaseValue);

    // Returns the action that leads from one keyframe to the next. If `from` is null, the action leads from
    // the start of the timeline to `to`. For an unknown property, logs that and returns null. `node` and
    // `manager` may both be null, but then there is no action for "position" and "frame".
    static engine::FiniteAction* getAction(ZUBAnimationManager* manager, const ZUBKeyframe* from,
                                           const ZUBKeyframe* to, const std::string& property,
                                           engine::Node* node);

    static void setAnimatedProperty(ZUBAnimationManager* manager, const std::string& property,
                                    engine::Node* node, const engine::Value& value, engine::Ref* object);

    // Converts a keyframe's position to points. The keyframe uses the same corner and units as the position
    // that the node was loaded with.
    static engine::Vec2 getPosition(const ZUBAnimationManager& manager, engine::Node* node,
                                    engine::Vec2 value);
};

// Returns the first two numbers of a list as a point.
engine::Vec2 toPoint(const engine::Value& list);

// Shows the first pose of an animation without playing it. An empty name or "Null" ends all animations of the
// skeleton.
void handleSkeletonAnimation(skeleton::SkeletonNode& node, const std::string& name);

}  // namespace lumora
