#include "SceneWriter.h"

#include <algorithm>
#include <utility>

#include "Properties.h"
#include "lumora/reader/NodeLoaderLibrary.h"

namespace scenes {

using lumora::PropertyRow;
using LumoraInfo::PropertyType;

namespace {

std::vector<Word> joined(const std::vector<std::vector<Word>>& items) {
    std::vector<Word> all;
    for (const std::vector<Word>& item : items) {
        if (!all.empty()) all.push_back({","});
        all.insert(all.end(), item.begin(), item.end());
    }
    return all;
}

// Guesses the type of a custom property from the text of its value. Only the game's code knows such
// properties.
PropertyType customType(Words words) {
    const Word* const word = words.peek();
    if (!word || word->quoted) return PropertyType::String;
    if (word->is("true") || word->is("false")) return PropertyType::Check;
    const std::string& text = word->text;
    if (text.find_first_not_of("-0123456789") == text.npos) return PropertyType::Integer;
    return text.find_first_not_of("-.0123456789") == text.npos ? PropertyType::Float : PropertyType::String;
}

bool isAnimated(const std::string& name, const Line& node) {
    return std::ranges::any_of(node.below,
                               [&](const Line& line) { return line.name().starts_with(name + "@"); });
}

// Throws for a property that would have no effect outside timelines. A node that nests a scene passes only
// its position, scale, rotation, tag and visibility on to that scene, where these replace what is overridden;
// the rotation also replaces rotationX and rotationY. Skeletons play only in timelines.
void checkEffect(const std::string& className, const std::string& name) {
    constexpr std::string_view taken[] = {"zubFile", "position", "scale", "rotation", "tag", "visible"};
    const std::string own = name.substr(name.find('.') + 1);
    const bool isTaken = std::ranges::find(taken, own) != std::end(taken);
    const bool isHalfRotation = own == "rotationX" || own == "rotationY";
    if (className == "ZUBFile" && isHalfRotation && !name.starts_with("custom."))
        throw Mistake("expected rotation for a nested scene, found " + name);
    if (className == "ZUBFile" && own == name && !isTaken)
        throw Mistake("expected override." + name + " for a nested scene");
    if (name == "override." + own && isTaken)
        throw Mistake("expected " + own + " without override. for a nested scene");
    if (name == "frame") throw Mistake("expected frame@TIMELINE, since skeletons play in timelines");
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

}  // namespace

SceneWriter::SceneWriter(Report& report, Resources& resources, Trees& trees, Nested nested)
    : report_(report),
      resources_(resources),
      trees_(trees),
      nested_(std::move(nested)),
      values_(
          scene_, resources, [this](const std::string& file) { nested_(file); },
          [this](const std::string& name) {
              if (rootTakesNames_) return;
              throw Mistake("expected owner." + name + ", since the root is no class of the game's own");
          }) {}

LumoraInfo::ZubFile SceneWriter::write(const std::vector<Line>& lines, bool isBatch) {
    const Line* root = nullptr;
    std::vector<const Line*> timelines, trees;
    for (const Line& line : lines) {
        report_.at(line.place, [&] {
            if (line.isProperty) throw Mistake("expected a node above the property " + line.name());
            if (line.name() == "sheet") {
                for (size_t i = 1; i < line.words.size(); ++i) resources_.addSheet(line.words[i].text);
            } else if (line.name() == "timeline") {
                declareTimelines(line);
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
    for (const Line* line : timelines) {
        report_.at(line->place, [&] {
            for (Timeline* timeline : findTimelines(line->words[1].text)) writeTimeline(*line, *timeline);
        });
    }
    report_.at(root->place, [&] { writeNode(scene_.root(), *root, true); });
    // After a mistake, nodes that trees name may be missing, so the trees are not written.
    if (report_.getMistakes().empty())
        for (const Line* line : trees) writeTrees(*line);
    if (isBatch) writeBatch();
    return std::move(scene_.file);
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
            if (below.name().find('@') != std::string::npos) return tracks.push_back(&below);
            writeProperty(node, below);
            if (!isAnimated(below.name(), line)) checkEffect(node.className, below.name());
        });
    }
    // Without its nested scene, the game would not open this scene either.
    if (node.className == "ZUBFile" && !nestedFileOf(scene_.file, message))
        report_.at(line.place, [] { throw Mistake("expected a zubFile below a ZUBFile"); });
    // After a mistake, the nested scenes that layers name may be missing, so the layers are not checked.
    if (node.className == "MatteNode" && report_.getMistakes().empty())
        report_.at(line.place, [&] { checkLayers(message); });
    for (const Line* track : tracks) report_.at(track->place, [&] { writeTracks(node, *track); });
    writePlainValues(message);
    const auto order = [this](const LumoraInfo::Property* property) {
        return getOrder(PropertyType(property->type()), scene_.file.stringcache(property->name()));
    };
    std::stable_sort(
        message.mutable_properties()->pointer_begin(), message.mutable_properties()->pointer_end(),
        [&](const LumoraInfo::Property* a, const LumoraInfo::Property* b) { return order(a) < order(b); });
}

// Reads the words of a node's line: CLASS [is CLASS] [MEMBER] [logic=KEY]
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
        } else if (!word.isArgument() && message.membervarassignmenttype() == 0) {
            const Binding member = values_.readBinding(word.text);
            if (!members_.insert(word.text).second)
                throw Mistake("expected one member of a name, found another " + word.text);
            message.set_membervarassignmenttype(member.target);
            message.set_membervarassignmentname(scene_.string(member.name));
        } else {
            words.fail("the name of a member or logic=KEY");
        }
    }
    return *loader;
}

// Reads the line of a property, NAME: VALUE. One of these may stand in front of the name:
// - "open.", on the root only: scenes that nest this one may override the property
// - "override.": overrides a property that the nested scene has marked with "open."
// - "custom.": a value that only the game's code knows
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
        const PropertyRow* const row = findRow(node.properties, name);
        if (!row) {
            throw Mistake("expected a property of " + node.className + ", such as " +
                          nearestName(node.properties, name) + ", found " + name);
        }
        // A property without `set` has no effect on the node, so it is a mistake. The frame of a skeleton is
        // allowed all the same: the game returns to it when a timeline starts that does not animate the
        // skeleton.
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

// ---- Nested files

// Returns the scene that the node nests, or null.
const LumoraInfo::ZubFile* SceneWriter::findNested(const Place& node) const {
    const std::string* const file = nestedFileOf(scene_.file, node.message);
    return node.className == "ZUBFile" && file ? &nested_(*file) : nullptr;
}

// A MatteNode refuses all nodes but layers, and shows nothing while one of its two layers is missing.
void SceneWriter::checkLayers(const LumoraInfo::Node& matte) const {
    const auto isLayer = [this](const LumoraInfo::Node& node) { return isMatteLayer(scene_.file, node); };
    if (matte.children_size() != 2 || !std::ranges::all_of(matte.children(), isLayer))
        throw Mistake("expected two nodes below a MatteNode, both MatteRenderNode: the picture and its mask");
}

// Returns whether the node is a MatteRenderNode, builds on it, or nests a scene with such a root.
bool SceneWriter::isMatteLayer(const LumoraInfo::ZubFile& file, const LumoraInfo::Node& node) const {
    if (const std::string* const nested = nestedFileOf(file, node)) {
        const LumoraInfo::ZubFile& below = nested_(*nested);
        return isMatteLayer(below, below.root());
    }
    const auto isIt = [&file](int name) { return file.stringcache(name) == "MatteRenderNode"; };
    return isIt(node.classname()) || isIt(node.fallbackclassname());
}

// ---- Behaviour trees, and the pictures of batch files

// Reads the lines that tell what starts each tree:
//   TREE: button KEY
//   TREE: function NAME flags(NAME...) texts(NAME...)
//   TREE: message KEY
void SceneWriter::writeTrees(const Line& line) {
    LumoraInfo::Zintra& zintra = *scene_.file.mutable_zintra();
    zintra.set_hastrees(true);
    for (const Line& tree : line.below) {
        report_.at(tree.place, [&] {
            Words words(tree.words, 1);
            const std::string kind = words.text("button, function or message");
            const std::string trigger = words.text("a name");
            LumoraInfo::Zintra::ZintraTree message;
            message.set_treename(trigger);
            if (kind == "button") {
                message.set_treetype("btn");
                if (!trees_.hasButton(scene_.file, trigger))
                    throw Mistake("expected a button with logic=" + trigger);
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
            for (const auto& [name, other] : zintra.zintratrees()) {
                if (name == tree.name())
                    throw Mistake("expected a tree that nothing else starts, found " + name);
                if (other.treename() == trigger && other.treetype() == message.treetype())
                    throw Mistake("expected one tree for the " + kind + " " + trigger);
            }
            (*zintra.mutable_zintratrees())[tree.name()] = message;
            trees_.check(tree.name(), &scene_.file, tree.place);
        });
    }
}

// Writes the list of the scene's pictures. Only batch files have such a list.
void SceneWriter::writeBatch() {
    LumoraInfo::BatchZub& batch = *scene_.file.mutable_batchzub();
    for (const Frame& frame : resources_.getUsedFrames()) {
        LumoraInfo::BatchZub::TextureList& list =
            frame.sheet.empty() ? *batch.mutable_textures() : (*batch.mutable_frames())[frame.sheet];
        list.add_texturename(frame.file);
    }
}

}  // namespace scenes
