#pragma once

#include <string>
#include <utility>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/labels/Localization.h"
#include "engine/oldscene/OldSceneOwner.h"
#include "engine/scene/Node.h"
#include "sceneformat/PropertyType.h"

namespace LumoraInfo {
class Value;
}

namespace engine {

class OldSceneReader;
class SpriteFrame;

// The value of a property in a scene file. The loader calls the function for the type that it expects. When
// the file holds another type, the function returns 0, false or something empty.
class OldSceneValue {
public:
    OldSceneValue(const LumoraInfo::Value& value, OldSceneReader& reader, Size container)
        : value_(value), reader_(reader), container_(container) {}

    int asInt() const;
    float asFloat() const;
    bool asBool() const;
    std::string asText() const;
    Vec2 asPoint() const;  // returns two numbers: x and y, or a value and its variance
    Vec2 asPosition() const;
    Size asSize() const;
    Color3 asColor() const;
    std::pair<ColorF, ColorF> asVariedColor() const;  // returns a colour and its variance
    std::pair<bool, bool> asFlip() const;
    BlendFunc asBlendFunc() const;
    SpriteFrame* asSpriteFrame() const;  // returns null when there is no picture to show
    LocalizationModel asLocalization() const;
    LocalizationModelV2 asLocalizationV2() const;

    // Returns the function of the scene's root that the value names, or an empty function when the root has
    // none of this name.
    MenuItemImage::Callback asMenuItemHandler() const;
    struct ControlHandler {
        Ref* target;
        Control::Function function;
        int events;
    };
    ControlHandler asControlHandler() const;

private:
    const LumoraInfo::Value& value_;
    OldSceneReader& reader_;
    Size container_;
};

// Makes plain nodes and sets the properties that every node has. Subclasses make nodes of other classes and
// also set the properties that only these have.
class OldSceneLoader : public Ref {
public:
    virtual Node* createNode() { return Node::create(); }

    // Sets a property of a node. Returns false when the loader does not know the property.
    virtual bool setProperty(Node* node, const std::string& name, LumoraInfo::PropertyType type,
                             const OldSceneValue& value);
};

}  // namespace engine
