#pragma once
// Visual logic finds nodes, nested scenes, timelines and other trees by name. What it does not find, it
// leaves out without a word to the player, so all names that stand in trees as they are must be right.

#include <filesystem>
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "Lines.h"
#include "Resources.h"
#include "sceneformat/SceneFile.pb.h"
#include "trees/Tree.h"

namespace scenes {

// Gives the scene of that file name, or throws.
using Nested = std::function<const LumoraInfo::ZubFile&(const std::string&)>;

// The scene file that a node nests; null for none.
const std::string* nestedFileOf(const LumoraInfo::ZubFile& file, const LumoraInfo::Node& node);

class Trees {
public:
    // Trees lie below `folder`. Every file that is read is added to `files`.
    Trees(Report& report, Resources& resources, Nested nested, std::filesystem::path folder,
          std::set<std::filesystem::path>& files);

    // Checks a tree that runs in this scene, and those that it starts, for the line at `user`. Throws when
    // there is no such tree. Without a scene, which only the running game knows, names of nodes are not
    // checked.
    void check(const std::string& tree, const LumoraInfo::ZubFile* scene, const std::string& user);

    // "menu::close" is the button "close" of the scene that the node "menu" nests.
    bool hasButton(const LumoraInfo::ZubFile& scene, const std::string& path) const;

private:
    // A tree in the scene where it runs.
    struct Run {
        std::string file, text, user;
        const LumoraInfo::ZubFile* scene;
    };

    void checkElement(const Run& run, const trees::Element& element);
    void checkCalls(const Run& run, const trees::Expression& value);
    void checkNames(const Run& run, std::string_view kinds, const std::vector<trees::Expression>& arguments);
    bool isButton(const LumoraInfo::ZubFile& scene, const LumoraInfo::Node& node) const;
    const LumoraInfo::ZubFile* findScene(const LumoraInfo::ZubFile& scene, const std::string& path) const;

    Report& report_;
    Resources& resources_;
    const Nested nested_;
    const std::filesystem::path folder_;
    std::set<std::filesystem::path>& files_;
    std::shared_ptr<const trees::Vocabulary> vocabulary_;
    std::set<std::pair<std::string, const LumoraInfo::ZubFile*>> checked_;
};

}  // namespace scenes
