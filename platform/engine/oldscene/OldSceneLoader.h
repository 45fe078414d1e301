#pragma once
// Makes the nodes of one class and sets their properties.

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

// A property's value, read in the way that its name asks for. A value of another kind reads as 0, false or
// empty.
class OldSceneValue {
public:
    OldSceneValue(const LumoraInfo::Value& value, OldSceneReader& reader, Size container)
        : value_(value), reader_(reader), container_(container) {}

    int asInt() const;
    float asFloat() const;
    bool asBool() const;
    std::string asText() const;
    Vec2 asPoint() const;  // also two numbers, or one with its variance
    Vec2 asPosition() const;
    Size asSize() const;
    Color3 asColor() const;
    std::pair<ColorF, ColorF> asVariedColor() const;  // the colour and its variance
    std::pair<bool, bool> asFlip() const;
    BlendFunc asBlendFunc() const;
    SpriteFrame* asSpriteFrame() const;  // null for an empty name
    LocalizationModel asLocalization() const;
    LocalizationModelV2 asLocalizationV2() const;

    // Empty when nobody has a handler of that name.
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

// The base makes plain nodes and knows the properties that every node has.
class OldSceneLoader : public Ref {
public:
    bool init() { return true; }

    virtual Node* createNode() { return Node::create(); }

    // Whether the property was handled.
    virtual bool setProperty(Node* node, const std::string& name, LumoraInfo::PropertyType type,
                             const OldSceneValue& value);
};

}  // namespace engine
