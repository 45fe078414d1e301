#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "platform/engine/files/TestPackage.h"
#include "sceneformat/PropertyType.h"
#include "sceneformat/SceneFile.pb.h"

// Scene files written in a few words.
struct SceneWriter {
    using Type = LumoraInfo::PropertyType;

    SceneWriter() {
        text("");
        file.set_autoplaysequenceid(-1);
    }

    int text(const std::string& value) {
        for (int i = 0; i < file.stringcache_size(); ++i) {
            if (file.stringcache(i) == value) return i;
        }
        file.add_stringcache(value);
        return file.stringcache_size() - 1;
    }

    // Below the parent, or as the root. A member's name publishes it to the root.
    LumoraInfo::Node* node(LumoraInfo::Node* parent, const std::string& className,
                           const std::string& member = {}) {
        LumoraInfo::Node* const node = parent ? parent->add_children() : file.mutable_root();
        node->set_classname(text(className));
        node->set_membervarassignmenttype(member.empty() ? 0 : 1);
        node->set_membervarassignmentname(text(member));
        return node;
    }

    LumoraInfo::Value* property(LumoraInfo::Node* node, const std::string& name, Type type) {
        LumoraInfo::Property* const property = node->add_properties();
        property->set_name(text(name));
        property->set_type(static_cast<int>(type));
        return property->mutable_value();
    }
    void position(LumoraInfo::Node* node, float x, float y, int corner = 0, int unit = 0) {
        LumoraInfo::Position* const position = property(node, "position", Type::Position)->mutable_position();
        position->set_x(x);
        position->set_y(y);
        position->set_referencecorner(corner);
        position->set_xunit(unit);
        position->set_yunit(unit);
    }
    void size(LumoraInfo::Node* node, const std::string& name, float width, float height) {
        LumoraInfo::Size* const size = property(node, name, Type::Size)->mutable_size();
        size->set_width(width);
        size->set_height(height);
    }
    void frame(LumoraInfo::Node* node, const std::string& name, const std::string& sheet,
               const std::string& file) {
        LumoraInfo::SpriteFrame* const frame = property(node, name, Type::SpriteFrame)->mutable_spriteframe();
        frame->set_spritesheet(text(sheet));
        frame->set_spritefile(text(file));
    }

    LumoraInfo::Sequences* sequence(int id, const std::string& name, float duration, int next = -1) {
        LumoraInfo::Sequences* const sequence = file.add_sequences();
        sequence->set_sequenceid(id);
        sequence->set_name(text(name));
        sequence->set_duration(duration);
        sequence->set_chainedsequenceid(next);
        return sequence;
    }
    LumoraInfo::SequenceProperty* track(LumoraInfo::Node* node, int sequence, const std::string& name,
                                        Type type) {
        auto& maps = *node->mutable_animatedproperties();
        const auto known = std::find_if(maps.begin(), maps.end(),
                                        [=](const auto& map) { return map.sequenceid() == sequence; });
        LumoraInfo::SequencePropertyMap* const map = known == maps.end() ? maps.Add() : &*known;
        map->set_sequenceid(sequence);
        LumoraInfo::SequenceProperty* const track = map->add_properties();
        track->set_name(text(name));
        track->set_type(static_cast<int>(type));
        return track;
    }
    // Linear towards the next one.
    static LumoraInfo::Value* key(LumoraInfo::SequenceProperty* track, float time) {
        LumoraInfo::Keyframe* const key = track->add_keyframes();
        key->set_time(time);
        key->mutable_easing()->set_type(1);
        return key->mutable_value();
    }
    static void pair(LumoraInfo::Value* value, float x, float y) {
        value->mutable_vec2()->set_x(x);
        value->mutable_vec2()->set_y(y);
    }

    void save(const std::string& name) const { writePackageFile(name, file.SerializeAsString()); }

    LumoraInfo::ZubFile file;
};
