// The part of SceneWriter that writes timelines and the keyframes of the nodes' properties.

#include <algorithm>
#include <cctype>
#include <sstream>

#include "Easing.h"
#include "Properties.h"
#include "SceneWriter.h"
#include "lumora/timelines/ZUBNodePropertyHelper.h"

namespace scenes {

namespace {

constexpr int none = -1;  // the id that means no timeline
constexpr int maxShake = 1000000;

// For each property, the value that it has outside timelines if the source of the scene gives none. The keys
// are the names of the properties.
const std::map<std::string, std::string> usualValues = {
    {"scale", "1"},       {"rotation", "0"},   {"rotationX", "0"},  {"rotationY", "0"}, {"opacity", "255"},
    {"color", "#ffffff"}, {"visible", "true"}, {"enabled", "true"}, {"skew", "0"},
};

// Returns the property that the node has outside timelines, or null. `name` is the index of the name's text.
// The property may be one that other scenes can override.
const LumoraInfo::Property* findPlain(const LumoraInfo::Node& node, int name) {
    for (const auto* properties : {&node.properties(), &node.extraproperties()})
        for (const LumoraInfo::Property& property : *properties)
            if (property.name() == name) return &property;
    return nullptr;
}

[[noreturn]] void failForPlain(const std::string& name) {
    throw Mistake("expected a plain " + name + " on this node too, for all other timelines");
}

// Reads a position from a keyframe. Its units must be those of `base`, the node's position outside timelines.
void readPlace(Words& words, const LumoraInfo::Position& base, LumoraInfo::Vec2& place) {
    const auto read = [&words](int unit) {
        const Length length = readLength(words);
        if (static_cast<int>(length.unit) == unit) return length.value;
        throw Mistake("expected the units of the node's plain position");
    };
    place.set_x(read(base.xunit()));
    place.set_y(read(base.yunit()));
}

int readNestedTimeline(Words& words, const LumoraInfo::ZubFile& nested) {
    const std::string name = words.text("a timeline of the nested file or autoplay");
    const int id = idOfTimeline(nested, name);
    if (id != none || name == "autoplay") return id;
    throw Mistake("expected a timeline of the nested file or autoplay, found " + name);
}

// Returns the names of timelines that are joined by "+", as in "A+B".
std::vector<std::string> splitNames(const std::string& names) {
    std::vector<std::string> result;
    std::istringstream stream(names);
    for (std::string name; std::getline(stream, name, '+');) result.push_back(name);
    return result;
}

}  // namespace

// Creates the timelines that a line begins: timeline NAME[+NAME...] [SECONDS] [autoplay] [next=NAME].
// `writeTimeline` reads `next` later, when all timelines exist.
void SceneWriter::declareTimelines(const Line& line) {
    Words words(line.words, 1);
    for (const std::string& name : splitNames(words.text("a name"))) declareTimeline(name, words);
}

void SceneWriter::declareTimeline(const std::string& name, Words words) {
    if (timelines_.contains(name)) throw Mistake("expected one timeline of a name, found another " + name);
    const int id = scene_.file.sequences_size();
    Timeline& timeline = timelines_[name];
    timeline.message = &scene_.addTimeline(id, name, 0);
    const Word* const length = words.peek();
    if (length && !length->text.empty() && std::isdigit(static_cast<unsigned char>(length->text[0]))) {
        timeline.message->set_duration(words.seconds());
        timeline.hasLength = true;
    }
    if (!words.take("autoplay")) return;
    if (scene_.file.autoplaysequenceid() != none) throw Mistake("expected one timeline with autoplay");
    scene_.file.set_autoplaysequenceid(id);
}

void SceneWriter::writeTimeline(const Line& line, Timeline& timeline) {
    for (size_t i = 2; i < line.words.size(); ++i) {
        const Word& word = line.words[i];
        if (word.isArgument() && word.key() == "next") {
            timeline.message->set_chainedsequenceid(findTimeline(word.value()).message->sequenceid());
        } else if (!word.is("autoplay") && !(i == 2 && timeline.hasLength)) {
            throw Mistake("expected: timeline NAME SECONDS autoplay next=NAME, found " + word.text);
        }
    }
    float last = 0;
    for (const Line& event : line.below) {
        report_.at(event.place, [&] {
            const float time = Words(event.words).seconds();
            if (time < last) throw Mistake("expected events in the order of their times");
            last = time;
            checkTime(time, timeline);
            writeEvent(event, time, *timeline.message);
        });
    }
}

void SceneWriter::writeEvent(const Line& line, float time, LumoraInfo::Sequences& timeline) {
    constexpr int customEvent = 3;
    Words words(line.words, 1);
    const std::string kind = words.text("call, announce, sound, event or shake");
    if (kind == "call") {
        const Binding handler = values_.readBinding(words.text("a handler"));
        LumoraInfo::CallbackKeyframe& keyframe = *timeline.add_callbackkeyframes();
        keyframe.set_time(time);
        keyframe.set_name(scene_.string(handler.name));
        keyframe.set_target(handler.target);
    } else if (kind == "announce") {
        LumoraInfo::CallbackKeyframe& keyframe = *timeline.add_callbackkeyframes();
        keyframe.set_time(time);
        keyframe.set_name(scene_.string(words.text("a name")));
        keyframe.set_target(customEvent);
    } else if (kind == "sound") {
        LumoraInfo::SoundKeyframe& keyframe = *timeline.add_soundkeyframes();
        keyframe.set_time(time);
        keyframe.set_name(scene_.string(words.text("a sound file")));
        resources_.findFile(line.words[2].text);
    } else if (kind == "event") {
        LumoraInfo::Wise sound;
        readSound(words, sound);
        resources_.findSound(sound);
        LumoraInfo::WiseKeyframe& keyframe = *timeline.add_wisekeyframes();
        keyframe.set_time(time);
        keyframe.set_event_name(sound.eventname());
        keyframe.set_bnk_file_name(sound.bnkfile());
        keyframe.set_playflag(sound.playflag());
        for (const LumoraInfo::WiseParam& setting : sound.params()) {
            keyframe.add_params()->set_key(setting.key());
            keyframe.mutable_params()->rbegin()->set_value(setting.value());
        }
    } else if (kind == "shake") {
        LumoraInfo::ShakeKeyframe& keyframe = *timeline.add_shakekeyframes();
        keyframe.set_time(time);
        keyframe.set_vibrateparam1(words.integer(0, maxShake, "a whole number"));
        keyframe.set_vibrateparam2(words.integer(0, maxShake, "a second whole number"));
    } else {
        throw Mistake("expected call, announce, sound, event or shake, found " + kind);
    }
    words.expectEnd();
}

SceneWriter::Timeline& SceneWriter::findTimeline(const std::string& name) {
    const auto found = timelines_.find(name);
    if (found == timelines_.end()) throw Mistake("expected a timeline of this file, found " + name);
    return found->second;
}

std::vector<SceneWriter::Timeline*> SceneWriter::findTimelines(const std::string& names) {
    std::vector<Timeline*> found;
    for (const std::string& name : splitNames(names)) found.push_back(&findTimeline(name));
    return found;
}

void SceneWriter::checkTime(float time, Timeline& timeline) const {
    if (time <= timeline.message->duration()) return;
    if (timeline.hasLength) throw Mistake("expected a time before the end of the timeline");
    timeline.message->set_duration(time);
}

// ---- Animated properties

// Reads the keyframes of a property: NAME@TIMELINE: TIME VALUE EASING, ...
void SceneWriter::writeTracks(const Place& node, const Line& line) {
    const size_t at = line.name().find('@');
    for (Timeline* timeline : findTimelines(line.name().substr(at + 1))) {
        writeTrack(node, line, line.name().substr(0, at), *timeline);
    }
}

void SceneWriter::writeTrack(const Place& node, const Line& line, const std::string& name,
                             Timeline& timeline) {
    const PropertyType type = trackType(node, name);
    const LumoraInfo::Value* const base = findBase(node, name, type);

    const int id = timeline.message->sequenceid();
    for (const LumoraInfo::SequencePropertyMap& tracks : node.message.animatedproperties())
        for (const LumoraInfo::SequenceProperty& other : tracks.properties())
            if (tracks.sequenceid() == id && scene_.file.stringcache(other.name()) == name)
                throw Mistake("expected " + name + " once for each timeline");
    LumoraInfo::SequenceProperty& track = scene_.addTrack(node.message, id, type, name);
    float last = 0;
    for (const std::vector<Word>& item : itemsOf(line)) {
        Words words(item);
        LumoraInfo::Keyframe& keyframe = *track.add_keyframes();
        keyframe.set_time(words.seconds());
        if (keyframe.time() < last) throw Mistake("expected keyframes in the order of their times");
        last = keyframe.time();
        checkTime(last, timeline);
        if (type == PropertyType::Position) {
            readPlace(words, base->position(), *keyframe.mutable_value()->mutable_vec2());
        } else if (type == PropertyType::Animation) {
            keyframe.mutable_value()->set_intvalue(readNestedTimeline(words, *findNested(node)));
        } else {
            values_.read(words, type, name, *keyframe.mutable_value());
        }
        keyframe.mutable_easing()->set_type(static_cast<int>(LumoraInfo::EasingType::Linear));
        if (!words.atEnd() && !words.peek()->is("path")) readEasing(words, *keyframe.mutable_easing());
        if (words.take("path")) {
            while (words.take("(")) {
                readPlace(words, base->position(), *keyframe.add_equalpoints());
                words.expect(")");
            }
        }
        words.expectEnd();
    }
    if (track.keyframes().empty()) throw Mistake("expected keyframes such as: 0s 255, 0.3s 0");
}

PropertyType SceneWriter::trackType(const Place& node, const std::string& name) const {
    if (name == "animation" && findNested(node)) return PropertyType::Animation;
    if (name == "lumoraTimelineEvent") return PropertyType::KeyframeInteger;
    const lumora::PropertyRow* const row = findAnimatedRow(node.properties, name);
    if (row) return row->type;
    throw Mistake("expected a property of " + node.className + " that timelines animate, found " + name);
}

// Returns the plain value of a property, which holds in all timelines that do not animate the property. If
// the source gives no plain value, adds the one from `usualValues`. If there is none either, throws for types
// that need a plain value, and returns null for others.
const LumoraInfo::Value* SceneWriter::findBase(const Place& node, const std::string& name,
                                               PropertyType type) {
    const LumoraInfo::Property* const plain = findPlain(node.message, scene_.string(name));
    if (plain) return &plain->value();
    // The colour of a gradient layer is its start colour under another name. The start colour of particles
    // has another type, and does not change the colour of their node.
    for (const LumoraInfo::Property& other : node.message.properties()) {
        if (name == "color" && PropertyType(other.type()) == type &&
            scene_.file.stringcache(other.name()) == "startColor")
            return &(scene_.add(node.message, type, name) = other.value());
    }
    const auto usual = usualValues.find(name);
    if (usual != usualValues.end()) {
        // The value stands here twice, because some properties have an x and a y.
        const std::vector<Word> value{{usual->second}, {usual->second}};
        Words words(value);
        LumoraInfo::Value& message = scene_.add(node.message, type, name);
        values_.read(words, type, name, message);
        return &message;
    }
    if (!lumora::ZUBNodePropertyHelper::hasBaseValue(type)) return nullptr;
    failForPlain(name);
}

// Looks for properties that only some timelines change. Writes the value that such a property has outside
// timelines into all other timelines, unless the game sets the value by itself. Throws when the node has no
// such value.
void SceneWriter::writePlainValues(LumoraInfo::Node& node) {
    std::map<int, PropertyType> changed;  // the types of animated properties, by the index of the name's text
    std::set<std::pair<int, int>> written;
    for (const LumoraInfo::SequencePropertyMap& tracks : node.animatedproperties()) {
        for (const LumoraInfo::SequenceProperty& track : tracks.properties()) {
            changed[track.name()] = PropertyType(track.type());
            written.insert({tracks.sequenceid(), track.name()});
        }
    }
    for (const auto& [name, type] : changed) {
        // Properties of these types only start something, so they have no value outside timelines.
        if (type == PropertyType::Animation || type == PropertyType::KeyframeInteger) continue;
        const LumoraInfo::Property* const plain = findPlain(node, name);
        for (const LumoraInfo::Sequences& timeline : scene_.file.sequences()) {
            if (written.contains({timeline.sequenceid(), name})) continue;
            if (!plain) failForPlain(scene_.file.stringcache(name));
            if (lumora::ZUBNodePropertyHelper::hasBaseValue(type)) continue;
            LumoraInfo::SequenceProperty& track =
                scene_.addTrack(node, timeline.sequenceid(), type, scene_.file.stringcache(name));
            *track.add_keyframes()->mutable_value() = plain->value();
        }
    }
}

}  // namespace scenes
