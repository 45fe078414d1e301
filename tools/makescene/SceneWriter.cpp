#include "SceneWriter.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "Easing.h"
#include "lumora/reader/NodeLoaderLibrary.h"
#include "lumora/timelines/ZUBNodePropertyHelper.h"

namespace scenes {

using lumora::PropertyRow;
using lumora::PropertyTable;
using LumoraInfo::PropertyType;

namespace {

constexpr int none = -1;  // of timelines
constexpr int maxShake = 1000000;

// The values that a property has when a timeline animates it and the source gives no other.
const std::map<std::string, std::string> usualValues = {
    {"scale", "1"},     {"rotation", "0"},    {"rotationX", "0"},  {"rotationY", "0"},
    {"opacity", "255"}, {"color", "#ffffff"}, {"visible", "true"}, {"enabled", "true"},
};

// Keyframes hold these types only.
bool hasKeyframes(PropertyType type) {
    switch (type) {
        case PropertyType::Position:
        case PropertyType::Point:
        case PropertyType::ScaleLock:
        case PropertyType::Degrees:
        case PropertyType::FloatVar:
        case PropertyType::Check:
        case PropertyType::SpriteFrame:
        case PropertyType::Byte:
        case PropertyType::Color3:
        case PropertyType::Text:
        case PropertyType::Animation:
        case PropertyType::FloatXY:
        case PropertyType::SkelFrame:
        case PropertyType::BakeAnimation:
        case PropertyType::KeyframeInteger:
        case PropertyType::SpineSkin:
        case PropertyType::PolygonVerts:
            return true;
        default:
            return false;
    }
}

// Fonts, pictures and files come first: sizes, texts and blending are set on what they bring.
bool isLoaded(PropertyType type) {
    switch (type) {
        case PropertyType::SpriteFrame:
        case PropertyType::Texture:
        case PropertyType::FntFile:
        case PropertyType::FontTTF:
        case PropertyType::ZUBFile:
        case PropertyType::SpineSkel:
        case PropertyType::SpineAtlas:
        case PropertyType::FrameSet:
        case PropertyType::BakeDataFile:
            return true;
        default:
            return false;
    }
}

// Of these types the reader keeps the first value, and sets it again.
bool returnsToBase(PropertyType type) {
    switch (type) {
        case PropertyType::Position:
        case PropertyType::SpriteFrame:
        case PropertyType::Text:
        case PropertyType::SkelFrame:
        case PropertyType::PolygonVerts:
            return true;
        default:
            return false;
    }
}

// Where a table has several types for a name, the first will do.
template <class Accept>
const PropertyRow* findRow(const PropertyTable& table, const std::string& name, const Accept& accept) {
    const auto found = std::ranges::find_if(
        table.getRows(), [&](const PropertyRow& row) { return row.name == name && accept(row.type); });
    return found == table.getRows().end() ? nullptr : &*found;
}

size_t differences(const std::string& a, const std::string& b) {
    std::vector<size_t> row(b.size() + 1);
    for (size_t j = 0; j <= b.size(); ++j) row[j] = j;
    for (size_t i = 0; i < a.size(); ++i) {
        size_t diagonal = std::exchange(row[0], i + 1);
        for (size_t j = 0; j < b.size(); ++j) {
            const size_t changed = diagonal + (std::tolower(a[i]) != std::tolower(b[j]));
            diagonal = std::exchange(row[j + 1], std::min({changed, row[j] + 1, row[j + 1] + 1}));
        }
    }
    return row.back();
}

std::string nearest(const PropertyTable& table, const std::string& name) {
    return std::ranges::min(table.getRows(), {},
                            [&](const PropertyRow& row) { return differences(row.name, name); })
        .name;
}

std::vector<Word> joined(const std::vector<std::vector<Word>>& items) {
    std::vector<Word> all;
    for (const std::vector<Word>& item : items) {
        if (!all.empty()) all.push_back({","});
        all.insert(all.end(), item.begin(), item.end());
    }
    return all;
}

// Values that only the game's code knows tell their type by their looks.
PropertyType customType(Words words) {
    const Word* const word = words.peek();
    if (!word || word->quoted) return PropertyType::String;
    if (word->is("true") || word->is("false")) return PropertyType::Check;
    const std::string& text = word->text;
    if (text.find_first_not_of("-0123456789") == text.npos) return PropertyType::Integer;
    return text.find_first_not_of("-.0123456789") == text.npos ? PropertyType::Float : PropertyType::String;
}

// The units are those of the node's own position.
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
    for (const LumoraInfo::Sequences& timeline : nested.sequences()) {
        if (nested.stringcache(timeline.name()) == name) return timeline.sequenceid();
    }
    if (name == "autoplay") return none;
    throw Mistake("expected a timeline of the nested file or autoplay, found " + name);
}

bool isOpenIn(const LumoraInfo::ZubFile& file, const std::string& name) {
    return std::ranges::any_of(file.root().extraproperties(), [&](const LumoraInfo::Property& property) {
        return file.stringcache(property.name()) == name;
    });
}

template <class Names>
void readNames(Words& words, Names& names) {
    words.expect("(");
    while (!words.take(")")) names.Add(words.text("a name"));
}

// The items of a list stand behind commas or on lines of their own.
std::vector<std::vector<Word>> itemsOf(const Line& line) {
    std::vector<std::vector<Word>> items(1);
    for (size_t i = 1; i < line.words.size(); ++i) {
        if (line.words[i].is(","))
            items.emplace_back();
        else
            items.back().push_back(line.words[i]);
    }
    if (items.back().empty()) items.pop_back();
    for (const Line& below : line.below) items.push_back(below.words);
    return items;
}

}  // namespace

SceneWriter::SceneWriter(Report& report, Resources& resources, Nested nested)
    : report_(report),
      resources_(resources),
      nested_(std::move(nested)),
      values_(
          scene_, resources, [this](const std::string& file) { nested_(file); },
          [this](const std::string& name) {
              if (rootTakesNames_) return;
              throw Mistake("expected owner." + name + ", since the root is no class of the game's own");
          }) {}

LumoraInfo::ZubFile SceneWriter::write(const std::vector<Line>& lines) {
    const Line* root = nullptr;
    std::vector<const Line*> timelines, trees;
    for (const Line& line : lines) {
        report_.at(line.place, [&] {
            if (line.isProperty) throw Mistake("expected a node above the property " + line.name());
            if (line.name() == "sheet") {
                for (size_t i = 1; i < line.words.size(); ++i) resources_.addSheet(line.words[i].text);
            } else if (line.name() == "timeline") {
                declareTimeline(line);
                timelines.push_back(&line);
            } else if (line.name() == "trees") {
                trees.push_back(&line);
            } else if (root) {
                throw Mistake("expected one root, found another: " + line.name());
            } else {
                root = &line;
            }
        });
    }
    if (!root) throw Mistake("expected a root node");
    rootTakesNames_ = root->words.size() > 1 && root->words[1].is("is");
    for (const Line* line : timelines) report_.at(line->place, [&] { writeTimeline(*line); });
    report_.at(root->place, [&] { writeNode(scene_.root(), *root, true); });
    for (const Line* line : trees) writeTrees(*line);
    writeBatch();
    return std::move(scene_.file);
}

// ---- Timelines

// timeline NAME [SECONDS] [autoplay] [next=NAME]
void SceneWriter::declareTimeline(const Line& line) {
    Words words(line.words, 1);
    const std::string name = words.text("a name");
    if (timelines_.contains(name)) throw Mistake("expected one timeline of a name, found another " + name);
    LumoraInfo::Sequences& message = *scene_.file.add_sequences();
    const int id = scene_.file.sequences_size() - 1;
    message.set_sequenceid(id);
    message.set_name(scene_.string(name));
    message.set_chainedsequenceid(none);
    Timeline& timeline = timelines_[name];
    timeline.message = &message;
    const Word* const length = words.peek();
    if (length && !length->text.empty() && std::isdigit(static_cast<unsigned char>(length->text[0]))) {
        message.set_duration(words.seconds());
        timeline.hasLength = true;
    }
    if (!words.take("autoplay")) return;
    if (scene_.file.autoplaysequenceid() != none) throw Mistake("expected one timeline with autoplay");
    scene_.file.set_autoplaysequenceid(id);
}

void SceneWriter::writeTimeline(const Line& line) {
    Timeline& timeline = findTimeline(line.words[1].text);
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
    } else if (kind == "event") {
        LumoraInfo::Wise sound;
        readSound(words, sound);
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

void SceneWriter::checkTime(float time, Timeline& timeline) const {
    if (time <= timeline.message->duration()) return;
    if (timeline.hasLength) throw Mistake("expected a time before the end of the timeline");
    timeline.message->set_duration(time);
}

// ---- Nodes

void SceneWriter::writeNode(LumoraInfo::Node& message, const Line& line, bool isRoot) {
    const lumora::NodeLoader& loader = writeHead(message, line);
    const Place node{message, loader.getProperties(), scene_.file.stringcache(message.classname()), isRoot};
    std::set<std::string> seen;
    std::vector<const Line*> tracks;
    for (const Line& below : line.below) {
        report_.at(below.place, [&] {
            if (!below.isProperty) return writeNode(*message.add_children(), below, false);
            if (!seen.insert(below.name()).second)
                throw Mistake("expected this property once: " + below.name());
            if (below.name().find('@') == std::string::npos) return writeProperty(node, below);
            tracks.push_back(&below);
        });
    }
    for (const Line* track : tracks) report_.at(track->place, [&] { writeTrack(node, *track); });
    std::stable_sort(message.mutable_properties()->pointer_begin(),
                     message.mutable_properties()->pointer_end(),
                     [](const LumoraInfo::Property* a, const LumoraInfo::Property* b) {
                         return isLoaded(PropertyType(a->type())) && !isLoaded(PropertyType(b->type()));
                     });
}

// CLASS [is CLASS] [MEMBER] [logic=KEY]
const lumora::NodeLoader& SceneWriter::writeHead(LumoraInfo::Node& message, const Line& line) {
    const lumora::NodeLoaderLibrary& library = *lumora::NodeLoaderLibrary::getInstance();
    Words words(line.words);
    std::string known = words.text("a class");
    message.set_classname(scene_.string(known));
    if (words.take("is")) {
        known = words.text("a class");
        message.set_fallbackclassname(scene_.string(known));
    }
    const lumora::NodeLoader* const loader = library.getNodeLoader(known);
    if (!loader) {
        throw Mistake(
            "expected a class of scene files, or \"CLASS is CCLayer\" for one of the game's own, found " +
            known);
    }
    for (; !words.atEnd(); words.skip()) {
        const Word& word = *words.peek();
        if (word.isArgument() && word.key() == "logic") {
            message.set_zintrakey(scene_.string(word.value()));
            message.set_zintraname(message.zintrakey());
            logicKeys_.insert(word.value());
        } else if (!word.isArgument() && message.membervarassignmenttype() == 0) {
            const Binding member = values_.readBinding(word.text);
            message.set_membervarassignmenttype(member.target);
            message.set_membervarassignmentname(scene_.string(member.name));
        } else {
            words.fail("the name of a member or logic=KEY");
        }
    }
    return *loader;
}

// NAME: VALUE. In front of the name stands "open." on a root for what others may override, "override." where
// they do, and "custom." for what only the game's code knows.
void SceneWriter::writeProperty(const Place& node, const Line& line) {
    std::string name = line.name();
    const auto cut = [&name](std::string_view start) {
        const bool isThere = name.starts_with(start);
        if (isThere) name.erase(0, start.size());
        return isThere;
    };
    const bool isOpen = cut("open."), isOverride = cut("override."), isCustom = cut("custom.");
    if (isOpen && !node.isRoot) throw Mistake("expected open. on the root only");
    if (isOverride && !findNested(node))
        throw Mistake("expected override. below the zubFile of a ZUBFile only");
    if (isOverride && !isOpenIn(*findNested(node), name)) {
        throw Mistake("expected a property that is open. in the nested file, found " + name);
    }

    const std::vector<Word> value = joined(itemsOf(line));
    Words words(value);
    PropertyType type = isCustom ? customType(words) : PropertyType::String;
    if (!isCustom) {
        const PropertyRow* const row = findRow(node.properties, name, [](PropertyType) { return true; });
        if (!row) {
            throw Mistake("expected a property of " + node.className + ", such as " +
                          nearest(node.properties, name) + ", found " + name);
        }
        // Skeletons keep the frame for timelines.
        if (!row->set && row->type != PropertyType::SkelFrame) {
            throw Mistake("expected a property that changes a " + node.className + ", found " + name);
        }
        type = row->type;
    }
    LumoraInfo::Value& message = isOpen || isOverride ? scene_.addOverride(node.message, type, name)
                                                      : scene_.add(node.message, type, name);
    values_.read(words, type, name, message);
    words.expectEnd();
}

// ---- Animated properties

// NAME@TIMELINE: TIME VALUE EASING, ...
void SceneWriter::writeTrack(const Place& node, const Line& line) {
    const size_t at = line.name().find('@');
    const std::string name = line.name().substr(0, at);
    Timeline& timeline = findTimeline(line.name().substr(at + 1));
    const PropertyType type = trackType(node, name);
    const LumoraInfo::Value* const base = findBase(node, name, type);

    LumoraInfo::SequenceProperty& track =
        *tracksOf(node.message, timeline.message->sequenceid()).add_properties();
    track.set_type(static_cast<int>(type));
    track.set_name(scene_.string(name));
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
    const PropertyRow* const row = findRow(node.properties, name, hasKeyframes);
    if (row && lumora::ZUBNodePropertyHelper::canAnimate(name)) return row->type;
    throw Mistake("expected a property of " + node.className + " that timelines animate, found " + name);
}

// The value outside timelines, to which the property returns while another timeline plays.
const LumoraInfo::Value* SceneWriter::findBase(const Place& node, const std::string& name,
                                               PropertyType type) {
    for (const LumoraInfo::Property& property : node.message.properties()) {
        if (scene_.file.stringcache(property.name()) == name) return &property.value();
    }
    const auto usual = usualValues.find(name);
    if (usual != usualValues.end()) {
        const std::vector<Word> value{{usual->second}};
        Words words(value);
        LumoraInfo::Value& message = scene_.add(node.message, type, name);
        values_.read(words, type, name, message);
        return &message;
    }
    if (!returnsToBase(type)) return nullptr;
    throw Mistake("expected a plain " + name + " on this node too, for all other timelines");
}

LumoraInfo::SequencePropertyMap& SceneWriter::tracksOf(LumoraInfo::Node& node, int timeline) {
    for (LumoraInfo::SequencePropertyMap& tracks : *node.mutable_animatedproperties()) {
        if (tracks.sequenceid() == timeline) return tracks;
    }
    LumoraInfo::SequencePropertyMap& tracks = *node.add_animatedproperties();
    tracks.set_sequenceid(timeline);
    return tracks;
}

// ---- Nested files

// Null for nodes that nest none.
const LumoraInfo::ZubFile* SceneWriter::findNested(const Place& node) const {
    if (node.className != "ZUBFile") return nullptr;
    for (const LumoraInfo::Property& property : node.message.properties()) {
        if (property.type() != static_cast<int>(PropertyType::ZUBFile)) continue;
        return &nested_(scene_.file.stringcache(property.value().intvalue()));
    }
    return nullptr;
}

// ---- Visual logic and batches

// TREE: button KEY, TREE: function NAME flags(NAME...) texts(NAME...), TREE: message KEY
void SceneWriter::writeTrees(const Line& line) {
    LumoraInfo::Zintra& zintra = *scene_.file.mutable_zintra();
    zintra.set_hastrees(true);
    for (const Line& tree : line.below) {
        report_.at(tree.place, [&] {
            Words words(tree.words, 1);
            const std::string kind = words.text("button, function or message");
            const std::string trigger = words.text("a name");
            LumoraInfo::Zintra::ZintraTree& message = (*zintra.mutable_zintratrees())[tree.name()];
            message.set_treename(trigger);
            if (kind == "button") {
                message.set_treetype("btn");
                if (!logicKeys_.contains(trigger)) throw Mistake("expected a node with logic=" + trigger);
            } else if (kind == "function") {
                message.set_treetype("func");
                LumoraInfo::Zintra::FuncParamInfo& names = (*zintra.mutable_funcparamindexs())[trigger];
                if (words.take("flags")) readNames(words, *names.mutable_boolkeys());
                if (words.take("texts")) readNames(words, *names.mutable_stringkeys());
            } else if (kind == "message") {
                message.set_treetype("msg");
            } else {
                throw Mistake("expected button, function or message, found " + kind);
            }
            words.expectEnd();
        });
    }
}

// What a batch file says of its pictures.
void SceneWriter::writeBatch() {
    LumoraInfo::BatchZub& batch = *scene_.file.mutable_batchzub();
    for (const Frame& frame : resources_.getUsedFrames()) {
        LumoraInfo::BatchZub::TextureList& list =
            frame.sheet.empty() ? *batch.mutable_textures() : (*batch.mutable_frames())[frame.sheet];
        list.add_texturename(frame.file);
    }
}

}  // namespace scenes
