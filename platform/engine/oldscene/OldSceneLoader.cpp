/*
 * Applies the properties shared by all nodes by looking up each name in a table of small setter
 * functions. setProperty passes the table, the node and the value to setFrom, and its result tells
 * the caller whether the name was known. Loaders for more specific classes try their own tables
 * first and fall back to this method, so an entry here also reaches their nodes unless they have
 * one of the same name.
 */
#include "engine/oldscene/OldSceneLoader.h"

#include "engine/oldscene/OldSceneSetters.h"

namespace engine {

// This table is filled during static initialisation, so setProperty must not be called from the
// static initialisers of other files, whose order is not fixed.
static const OldSceneSetters<Node> nodeSetters = {
    {"position", [](Node& node, const OldSceneValue& value) { node.setPosition(value.asPosition()); }},
    {"anchorPoint", [](Node& node, const OldSceneValue& value) { node.setAnchorPoint(value.asPoint()); }},
    {"contentSize", [](Node& node, const OldSceneValue& value) { node.setContentSize(value.asSize()); }},
    {"scale",
     [](Node& node, const OldSceneValue& value) { node.setScale(value.asPoint().x, value.asPoint().y); }},
    {"skew",
     [](Node& node, const OldSceneValue& value) {
         node.setSkewX(value.asPoint().x);
         node.setSkewY(value.asPoint().y);
     }},
    {"rotation", [](Node& node, const OldSceneValue& value) { node.setRotation(value.asFloat()); }},
    {"rotationX", [](Node& node, const OldSceneValue& value) { node.setRotationSkewX(value.asFloat()); }},
    {"rotationY", [](Node& node, const OldSceneValue& value) { node.setRotationSkewY(value.asFloat()); }},
    {"tag", [](Node& node, const OldSceneValue& value) { node.setTag(value.asInt()); }},
    {"visible", [](Node& node, const OldSceneValue& value) { node.setVisible(value.asBool()); }},
    {"ignoreAnchorPointForPosition",
     [](Node& node, const OldSceneValue& value) { node.setIgnoreAnchorPointForPosition(value.asBool()); }},
    {"cascadeOpacityEnabled",
     [](Node& node, const OldSceneValue& value) { node.setCascadeOpacityEnabled(value.asBool()); }},
    {"cascadeColorEnabled",
     [](Node& node, const OldSceneValue& value) { node.setCascadeColorEnabled(value.asBool()); }},
    {"opacity", [](Node& node, const OldSceneValue& value) { node.setOpacity(value.asInt()); }},
    {"color", [](Node& node, const OldSceneValue& value) { node.setColor(value.asColor()); }},
};

bool OldSceneLoader::setProperty(Node* node, const std::string& name, LumoraInfo::PropertyType /*type*/,
                                 const OldSceneValue& value) {
    // The type from the file is not used: each setter picks the conversion it needs by the
    // function it calls on the value.
    return setFrom(nodeSetters, *node, name, value);
}

}  // namespace engine
