#pragma once
// The nodes and trees of one scene file, as its visual logic knows them.

#include <map>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/RefMap.h"

namespace engine {
class Node;
}

namespace lumora {

class ZUBAnimationManager;
class ZintraZubManager;

// A manager above this one, and the path under which that one knows this one. Not retained.
struct RootZubManger {
    std::string path;
    ZintraZubManager* manager;
};

class ZintraZubManager : public engine::Ref {
public:
    using TreeTables = std::map<std::string, std::map<std::string, std::string>>;
    using FuncParamKeys = std::map<std::string, std::map<std::string, std::vector<std::string>>>;

    static ZintraZubManager* create() { return engine::createObject<ZintraZubManager>(); }
    ZintraZubManager();
    ~ZintraZubManager() override;
    bool init() { return true; }

    void setZUBAnimationManager(ZUBAnimationManager* manager);
    ZUBAnimationManager* getZUBAnimationManager() const { return animationManager_; }
    void setRootNode(engine::Node* root) { root_ = root; }  // not retained
    engine::Node* getRootNode() const { return root_; }

    // A named node of the file. Neither kind is retained; the last one under a key counts.
    void onAssignZUBZintraZubManagerZintraName(const std::string& name, const std::string& key,
                                               engine::Node* node);

    // A scene file below this one, at any depth.
    void onAssignZUBZintraZubManagerZintraPath(const std::string& path, ZintraZubManager* manager);

    // Called when the whole file is built.
    void parseTreeMapAndStartUpdate();

    engine::Node* getNode(const std::string& key) const;  // null for an unknown key
    ZintraZubManager* getSubManager(const std::string& path) const { return subManagers_.at(path); }

    // Written by the scene reader.
    TreeTables treeTables;        // "btn", "func" or "msg": trigger to the name of its tree
    FuncParamKeys funcParamKeys;  // function: "boolKeys" and "stringKeys"

    // From the outermost file down, this one last with an empty path. A file without trees is not in its own.
    std::vector<RootZubManger> rootManagers;

private:
    std::map<std::string, engine::Node*> nodes_;
    engine::RefMap<std::string, ZintraZubManager*> subManagers_;
    engine::RefPtr<ZUBAnimationManager> animationManager_;
    engine::Node* root_ = nullptr;
};

}  // namespace lumora
