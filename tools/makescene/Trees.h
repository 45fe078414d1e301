#pragma once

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

// Returns the scene with this file name, or throws a Mistake.
using Nested = std::function<const LumoraInfo::ZubFile&(const std::string&)>;

// Returns the name of the scene file that a node nests, or null.
const std::string* nestedFileOf(const LumoraInfo::ZubFile& file, const LumoraInfo::Node& node);

// Returns the id of the scene's timeline of this name, or -1.
int idOfTimeline(const LumoraInfo::ZubFile& scene, const std::string& name);

// Checks that everything exists that behaviour trees name: nodes, nested scenes, timelines, texts and other
// trees. The game goes on without what it does not find, and at most logs it. Names that are put together
// while the game runs cannot be checked.
class Trees {
public:
    // Looks for trees below `folder`, and adds every file that it reads to `files`.
    Trees(Report& report, Resources& resources, Nested nested, std::filesystem::path folder,
          std::set<std::filesystem::path>& files);

    // Checks a tree that runs in this scene, and the trees that it starts. Throws when there is no such tree.
    // Reports mistakes in trees together with `user`, the line that uses the tree. `scene` is null when only
    // the running game knows the scene; names of nodes are not checked then.
    void check(const std::string& tree, const LumoraInfo::ZubFile* scene, const std::string& user);

    // Returns whether the scene has this button. "menu::close" is the button "close" of the scene that the
    // node "menu" nests.
    bool hasButton(const LumoraInfo::ZubFile& scene, const std::string& path) const;

private:
    // A tree that is being checked, with the scene in which it runs.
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
