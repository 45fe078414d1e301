#pragma once
// The visual logic of one scene file: its nodes by key, what starts which tree, and the trees that run.

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/RefMap.h"
#include "engine/base/Value.h"
#include "engine/base/WeakPtr.h"
#include "engine/events/Listeners.h"
#include "engine/widgets/Control.h"
#include "lumora/zintra/NotifyDevelopment.h"
#include "lumora/zintra/ZubBehaviacTree.h"

namespace lumora {

class ZUBAnimationManager;

// A manager above this one, and the path under which that one knows this one.
struct RootZubManger {
    std::string path;
    engine::WeakPtr<ZintraZubManager> manager;
};

class ZintraZubManager : public engine::Ref {
public:
    using TreeTables = std::map<std::string, std::map<std::string, std::string>>;
    using FuncParamKeys = std::map<std::string, std::map<std::string, std::vector<std::string>>>;
    using BoolParams = zub::ZubBehaviacTree::BoolParams;
    using StringParams = zub::ZubBehaviacTree::StringParams;

    static ZintraZubManager* create() { return engine::createObject<ZintraZubManager>(); }
    ZintraZubManager();
    ~ZintraZubManager() override;
    bool init() { return true; }

    // ---- What the scene reader fills in. Nodes and controls may go at any time.
    void setZUBAnimationManager(ZUBAnimationManager* manager);
    ZUBAnimationManager* getZUBAnimationManager() const { return animationManager_; }
    void setRootNode(engine::Node* root) { root_ = root; }
    engine::Node* getRootNode() const { return root_; }

    // A named node of the file. The last one under a key counts; a control's click starts the key's trees.
    void onAssignZUBZintraZubManagerZintraName(const std::string& name, const std::string& key,
                                               engine::Node* node);

    // A scene file below this one, at any depth.
    void onAssignZUBZintraZubManagerZintraPath(const std::string& path, ZintraZubManager* manager);

    // Called when a file with trees is built. From now on its trees run and hear messages while its root
    // runs.
    void parseTreeMapAndStartUpdate();

    TreeTables treeTables;        // "btn", "func" or "msg": trigger to the name of its tree
    FuncParamKeys funcParamKeys;  // function: "boolKeys" and "stringKeys"

    // From the outermost file down, this one last with an empty path. A file without trees is not in its own.
    std::vector<RootZubManger> rootManagers;

    // ---- For trees and the game's code.
    engine::Node* getNode(const std::string& key) const;  // null for an unknown key
    ZintraZubManager* getSubManager(const std::string& path) const { return subManagers_.at(path); }

    // Hears what trees notify. Not retained: it takes itself out.
    void setNotifyDevelopmentDelegate(NotifyDevelopmentDelegate* delegate) { delegate_ = delegate; }
    NotifyDevelopmentDelegate* getNotifyDevelopmentDelegate() const { return delegate_; }

    void setCoderDataVar(const std::string& name, const std::string& value) { coderVars_[name] = value; }
    std::string getCoderDataVar(const std::string& name) const;  // empty for an unknown name
    void setGlobalDataVar(const std::string& name, const std::string& value);

    // ---- Starting trees. The first tick happens inside the call. A run is named after its tree, "::" and
    // its number; the name is empty when nothing was started.
    std::string runBehaviacTree(const std::string& tree, const BoolParams& bools,
                                const StringParams& strings);
    std::string runBehaviacWhitFunName(const std::string& function, const BoolParams& bools,
                                       const StringParams& strings);
    void runBehaviacWhitButtonClick(const std::string& key);
    void runBehaviacWhitMsg(const engine::ValueMap& message);

    // To all scene files whose roots run, this one included.
    void messageSend(const std::string& key, const std::string& value);

    void onButtonClick(engine::Ref* sender, engine::Control::EventType event);
    void onTreeRunEnd(const std::string& runName) { endedRuns_.push_back(runName); }
    void update(float seconds);

private:
    struct DestroyTree {
        void operator()(TreeAgent* tree) const { TreeAgent::destroy(tree); }
    };
    using Runs = std::map<std::string, std::unique_ptr<zub::ZubBehaviacTree, DestroyTree>>;

    // Null for a trigger that starts nothing.
    const std::string* findTree(const std::string& table, const std::string& trigger) const;

    std::map<std::string, engine::WeakPtr<engine::Node>> nodes_;
    std::map<const engine::Ref*, std::string> buttonKeys_;
    engine::RefMap<std::string, ZintraZubManager*> subManagers_;
    engine::RefPtr<ZUBAnimationManager> animationManager_;
    engine::WeakPtr<engine::Node> root_;
    engine::RefPtr<engine::EventListener> messageListener_;
    NotifyDevelopmentDelegate* delegate_ = nullptr;
    std::map<std::string, std::string> coderVars_;

    Runs runs_, newRuns_;  // trees started during a tick are ticked from the next one on
    std::vector<std::string> endedRuns_;
    unsigned runCount_ = 0;
};

}  // namespace lumora
