/*
 * Checks the behaviour trees of scenes: the nodes, timelines, trees, movements and texts that
 * their steps name must exist. `check` loads one tree and `checkElement` walks its elements.
 * `checkCalls` finds the steps in their expressions, and `checkNames` resolves the constant
 * arguments by the letters that `namesInSteps` gives. A tree named by a step goes back to `check`,
 * so one call follows the trees that start each other. Nodes are found by their logic key, and
 * "::" in a path goes down into a nested scene, which `nested_` supplies. The tree and movement
 * files found on the way are added to `files_`.
 */
#include "Trees.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <string_view>
#include <vector>

#include "../TextFile.h"
#include "lumora/reader/ButtonLoader.h"
#include "lumora/reader/NodeLoaderLibrary.h"
#include "lumora/zintra/Numbers.h"
#include "lumora/zintra/ZubBehaviacTree.h"
#include "lumora/zintra/zintraBtLoader.h"
#include "sceneformat/PropertyType.h"

namespace fs = std::filesystem;

namespace scenes {

using LumoraInfo::Node;
using LumoraInfo::ZubFile;
using trees::Expression;

namespace {

// Returns what the arguments of each step stand for, with one letter for each argument:
//   n, l, t  a node, a timeline or a tree of the scene in which the tree runs
//   s        a node that nests a scene
//   N, L, T  a node, a timeline or a tree of that nested scene
//   m        a movement
//   k        the key of a text
//   w, W     a text or its key, for the label that the argument before it names
//   -        nothing that is checked
const std::map<std::string, std::string_view>& namesInSteps() {
    // The map is created on the first call and never destroyed. Its values are views of string
    // literals, so they stay valid after the local `rows` is gone.
    static const auto& names = *new std::map<std::string, std::string_view>([] {
        const std::pair<std::string_view, std::vector<const char*>> rows[] = {
            {"n", {"isHiddenNode", "nodeGetPosX", "nodeGetPosY", "nodeGetGlobalPosX", "nodeGetGlobalPosY"}},
            {"sN",
             {"isHiddenZubNode", "sceneNodeGetPosX", "sceneNodeGetPosY", "sceneNodeGetGlobalPosX",
              "sceneNodeGetGlobalPosY"}},
            {"-n",
             {"showNode", "hiddenNode", "nodeSetPos", "setNodeScale", "setNodeRotation", "setButtonEnable",
              "labelNumberIncrease", "zubProgressBar", "progressBarUpdate", "setSpriteImage",
              "setSpritePlist", "setSpineSkeletonSkin", "setSpineSkelFrame", "setSpine4SkeletonSkin",
              "setSpine4SkelFrame"}},
            {"-nm", {"nodeSetAnimAction", "nodeSetAnimWaitAction"}},
            {"-nw", {"setLabelTitle"}},
            {"-sNW", {"setSceneLabelTitle"}},
            {"k", {"localizedText"}},
            {"-sN",
             {"showZubNode", "hiddenZubNode", "sceneNodeSetPos", "setSubzubNodeScale",
              "setSubzubNodeRotation", "setSubzubButtonEnable", "sceneLabelNumberIncrease",
              "sceneProgressBar", "sceneProgressBarUpdate", "setSubzubSpriteImage", "setSubzubSpritePlist",
              "setSubZubSpineSkeletonSkin", "setSubZubSpineSkelFrame", "setSubZubSpine4SkeletonSkin",
              "setSubZubSpine4SkelFrame"}},
            {"-l", {"playTimeLine", "playTimeLineWait"}},
            {"-sL", {"playSubzubTimeLine", "playSubzubTimeLineWait"}},
            {"-lt", {"playTimeLineWithCallBack"}},
            {"-sLt", {"playSubzubTimeLineWithCallBack"}},
            {"-nmt", {"nodeSetAnimActionWithCallBack"}},
            {"-s", {"stopSubzubTimeLine", "setSubZintraCoderDataVar", "updateSubZintraVariables"}},
            {"t", {"startLoop"}},
            {"-t", {"customFunc"}},
            {"-sT", {"zubCustomFunc"}},
            {"---n", {"notifyDevelopmentWithParamAndNode", "notifyDevelopmentWithParamAndNodeWait"}},
            {"---sN",
             {"notifyDevelopmentWithParamAndSubzubNode", "notifyDevelopmentWithParamAndSubzubNodeWait"}},
        };
        // Turns the rows around, so that a step leads to its letters: "playSubzubTimeLine" gives
        // "-sL". A step listed in two rows would keep the letters of the later one.
        std::map<std::string, std::string_view> all;
        for (const auto& [names, steps] : rows)
            for (const char* step : steps) all[step] = names;
        return all;
    }());
    return names;
}

// Searches depth first, a node before its children, and returns the first match. An empty key
// finds nothing, so nodes without a key are never taken for a match.
const Node* findNode(const ZubFile& scene, const Node& node, const std::string& key) {
    if (!key.empty() && scene.stringcache(node.zintrakey()) == key) return &node;
    for (const Node& child : node.children())
        if (const Node* const found = findNode(scene, child, key)) return found;
    return nullptr;
}

// Unlike `findNode`, goes through the whole tree, so that a key used twice can be told from a
// unique one.
int countNodes(const ZubFile& scene, const Node& node, const std::string& key) {
    int count = !key.empty() && scene.stringcache(node.zintrakey()) == key;
    for (const Node& child : node.children()) count += countNodes(scene, child, key);
    return count;
}

// Returns whether the label looks up its text: if a tree sets the key of a text, the label shows that text.
// Other labels would show the key itself.
bool looksForTexts(const Node* label) {
    // A null label counts as one that doesn't look up its text. One localization property without
    // a custom file is enough.
    return label && std::ranges::any_of(label->properties(), [](const LumoraInfo::Property& property) {
               return property.type() == static_cast<int>(LumoraInfo::PropertyType::Localization) &&
                      !property.value().localization().usecustomfile();
           });
}

}  // namespace

// Returns -1 if no timeline has the name. Ids start at 0, so callers can test for a negative
// result.
int idOfTimeline(const ZubFile& scene, const std::string& name) {
    for (const LumoraInfo::Sequences& timeline : scene.sequences())
        if (scene.stringcache(timeline.name()) == name) return timeline.sequenceid();
    return -1;
}

// Returns null if the node nests no scene. The result points into the string cache of `file`, so
// it must not outlive that file.
const std::string* nestedFileOf(const ZubFile& file, const Node& node) {
    for (const LumoraInfo::Property& property : node.properties())
        if (property.type() == static_cast<int>(LumoraInfo::PropertyType::ZUBFile))
            return &file.stringcache(property.value().intvalue());
    return nullptr;
}

Trees::Trees(Report& report, Resources& resources, Nested nested, fs::path folder, std::set<fs::path>& files)
    : report_(report),
      resources_(resources),
      nested_(std::move(nested)),
      folder_(std::move(folder)),
      files_(files) {
    behaviac::zintraBtLoader::createMeta();
    behaviac::zintraBtLoader::registerMeta();
    vocabulary_ = TreeType<zub::ZubBehaviacTree>::vocabulary();
}

// Resolves one part of the path for each call. For "shop::list", finds the node shop here, opens
// its nested scene, and then looks for list in there. Returns null as soon as a part is missing or
// nests no scene.
const ZubFile* Trees::findScene(const ZubFile& scene, const std::string& path) const {
    const size_t end = path.find("::");
    const Node* const node = findNode(scene, scene.root(), path.substr(0, end));
    const std::string* const file = node ? nestedFileOf(scene, *node) : nullptr;
    if (!file) return nullptr;
    const ZubFile& below = nested_(*file);
    return end == path.npos ? &below : findScene(below, path.substr(end + 2));
}

// Splits at the last "::", because only the parts before it must nest scenes. For
// "shop::list::buy", `findScene` resolves "shop::list" and buy is looked up in the result.
bool Trees::hasButton(const ZubFile& scene, const std::string& path) const {
    const size_t end = path.rfind("::");
    const ZubFile* const place = end == path.npos ? &scene : findScene(scene, path.substr(0, end));
    const Node* const node =
        place ? findNode(*place, place->root(), end == path.npos ? path : path.substr(end + 2)) : nullptr;
    // `node` is null whenever `place` is, so this test also guards the use of `place`.
    return node && isButton(*place, *node);
}

// A node that nests a scene is judged by the root of that scene, through as many levels as there
// are. For others, the class or its fallback must have a loader derived from `ControlLoader`.
bool Trees::isButton(const ZubFile& scene, const Node& node) const {
    if (const std::string* const file = nestedFileOf(scene, node)) {
        const ZubFile& below = nested_(*file);
        return isButton(below, below.root());
    }
    const lumora::NodeLoaderLibrary& library = *lumora::NodeLoaderLibrary::getInstance();
    const auto isControl = [&](int name) {
        return dynamic_cast<const lumora::ControlLoader*>(library.getNodeLoader(scene.stringcache(name)));
    };
    return isControl(node.classname()) || isControl(node.fallbackclassname());
}

// `user` tells in messages who runs the tree. Without a scene, names of nodes and timelines are
// not checked, but those of trees, movements and texts still are.
void Trees::check(const std::string& tree, const ZubFile* scene, const std::string& user) {
    const fs::path file = folder_ / (tree + ".xml");
    auto text = readText(file);
    if (!text) throw Mistake("expected a tree, such as popups/again for popups/again.xml, found " + tree);
    files_.insert(file);
    // Remembers the pair before the tree is walked, which ends the recursion when trees start each
    // other, as when a starts b and b starts a. The scene is part of the pair because the same
    // names can be right in one scene and wrong in another.
    if (!checked_.emplace(tree, scene).second) return;
    const Run run{file.string(), *std::move(text), user, scene};
    std::string mistake;
    const auto read = trees::readTree(run.text, run.file, vocabulary_, mistake);
    if (!read) return report_.add(mistake);
    checkElement(run, read->root);
}

// The children are visited outside `report_.at`, so that their mistakes are placed at their own
// lines rather than at their parent's.
void Trees::checkElement(const Run& run, const trees::Element& element) {
    const auto line = lineAt(run.text, static_cast<size_t>(element.offset));
    report_.at(run.file + ":" + std::to_string(line) + " (for " + run.user + ")", [&] {
        for (const Expression* value : {&element.test.left, &element.test.right, &element.value})
            checkCalls(run, *value);
    });
    for (const trees::Element& child : element.children) checkElement(run, child);
}

// Arguments can be calls themselves, so they are checked first, at any depth.
void Trees::checkCalls(const Run& run, const Expression& value) {
    for (const Expression& argument : value.arguments) checkCalls(run, argument);
    // Methods are compared by address, which works because the tree was read with this same
    // vocabulary.
    for (const auto& [step, kinds] : namesInSteps())
        if (value.method == &vocabulary_->methods.at(step)) checkNames(run, kinds, value.arguments);
}

// Goes through the letters and arguments in step, so there must be at least as many arguments as
// letters. State passes from left to right: in "-sNW", s sets `below`, N finds `node` in it, and W
// tests that node. An s must therefore stand before the capitals that depend on it.
void Trees::checkNames(const Run& run, std::string_view kinds, const std::vector<Expression>& arguments) {
    const ZubFile* below = nullptr;
    const Node* node = nullptr;
    for (size_t i = 0; i < kinds.size(); ++i) {
        const auto* const name = std::get_if<std::string>(&arguments[i].constant);
        // Capitals come before small letters in the character set. The "-" does too, but it is
        // skipped below.
        const bool isBelow = kinds[i] < 'a';
        const ZubFile* const scene = isBelow ? below : run.scene;
        // `name` is null when the running game puts the name together.
        if (!name || kinds[i] == '-') continue;
        // Trees, movements and texts come before the test for a scene, since they can be checked
        // without one.
        if (std::tolower(kinds[i]) == 't') {
            check(*name, scene, run.user);
        } else if (kinds[i] == 'm') {
            // Replaces the extension that the tree gives, or adds one if there is none.
            const fs::path movement = (folder_ / *name).replace_extension(".animscene");
            if (!fs::exists(movement))
                throw Mistake("expected a movement, such as a.zubanim for a.animscene, found " + *name);
            files_.insert(movement);
        } else if (kinds[i] == 'k') {
            resources_.findText(*name);
        } else if (!scene) {
            // There is no scene if the tree is checked without one, or if the name of the nesting
            // node is only known in the running game.
            continue;
        } else if (kinds[i] == 's') {
            below = findScene(*scene, *name);
            if (!below) throw Mistake("expected a node with logic=" + *name + " that nests a scene");
        } else if (std::tolower(kinds[i]) == 'n') {
            node = findNode(*scene, scene->root(), *name);
            // The second search accepts a path such as "a::b" if b nests a scene. `findNode`
            // compares whole keys and doesn't split paths.
            if (!node && !findScene(*scene, *name)) throw Mistake("expected a node with logic=" + *name);
            // With several matches, `findNode` would have silently taken the first.
            if (countNodes(*scene, scene->root(), *name) > 1)
                throw Mistake("expected one node with logic=" + *name + ", found several");
        } else if (std::tolower(kinds[i]) == 'w') {
            // `node` is still null if the label's name is not a constant or was accepted as a
            // path, and then the key goes unchecked.
            if (looksForTexts(node)) resources_.findText(*name);
        } else if (idOfTimeline(*scene, *name) < 0 || lumora::readTimelineId(*name, nullptr) >= 0) {
            // The game reads digits in front as the number of a timeline.
            throw Mistake("expected the name of a timeline, beginning with no digit, found " + *name);
        }
    }
}

}  // namespace scenes
