/*
 * Builds protobuf scene data for tests and saves it into the test package. A caller adds nodes
 * under a parent, gives them positions, sizes, frames or pairs of numbers, and calls save() last,
 * since it writes out the inherited file message as it stands at that moment.
 */
#pragma once

#include <string>

#include "platform/engine/files/TestPackage.h"
#include "sceneformat/SceneBuilder.h"

// Writes scene files in a few words.
struct SceneWriter : LumoraInfo::SceneBuilder {
    using Type = LumoraInfo::PropertyType;
    using SceneBuilder::SceneBuilder;

    // Adds a child that the root knows by the member's name.
    LumoraInfo::Node& addMember(LumoraInfo::Node& parent, const std::string& className,
                                const std::string& member) {
        LumoraInfo::Node& node = addChild(parent, className);
        node.set_membervarassignmenttype(1);
        node.set_membervarassignmentname(string(member));
        return node;
    }

    // One unit serves both axes here, while size() takes a unit for the height alone.
    void position(LumoraInfo::Node& node, float x, float y, int corner = 0, int unit = 0) {
        LumoraInfo::Position& position = *add(node, Type::Position, "position").mutable_position();
        position.set_x(x);
        position.set_y(y);
        position.set_referencecorner(corner);
        position.set_xunit(unit);
        position.set_yunit(unit);
    }
    void size(LumoraInfo::Node& node, const std::string& name, float width, float height,
              int heightUnit = 0) {
        LumoraInfo::Size& size = *add(node, Type::Size, name).mutable_size();
        size.set_width(width);
        size.set_height(height);
        size.set_heightunit(heightUnit);
    }
    void frame(LumoraInfo::Node& node, const std::string& name, const std::string& sheet,
               const std::string& picture) {
        LumoraInfo::SpriteFrame& frame = *add(node, Type::SpriteFrame, name).mutable_spriteframe();
        frame.set_spritesheet(string(sheet));
        frame.set_spritefile(string(picture));
    }
    // The first mutable_vec2() creates the vector inside the value and the second returns the same
    // one, so both numbers land together.
    static void pair(LumoraInfo::Value& value, float x, float y) {
        value.mutable_vec2()->set_x(x);
        value.mutable_vec2()->set_y(y);
    }

    void save(const std::string& name) const { writePackageFile(name, file.SerializeAsString()); }
};
