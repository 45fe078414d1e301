#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/RefMap.h"
#include "engine/base/Value.h"
#include "engine/base/WeakPtr.h"
#include "engine/events/Listeners.h"
#include "engine/files/FileUtils.h"
#include "engine/widgets/Control.h"
#include "lumora/zintra/AsyncWaiter.h"
#include "lumora/zintra/NotifyDevelopment.h"
#include "lumora/zintra/ZubBehaviacTree.h"

class TreeRunObserver;

namespace spine {
class SkeletonAnimation;
}
namespace spine4 {
class SkeletonAnimation;
}

namespace lumora {

class ZUBAnimationManager;

// An outer scene file, which contains another one: the manager of the outer file, and the path under which
// that manager knows the inner file.
struct RootZubManger {
    std::string path;
    engine::WeakPtr<ZintraZubManager> manager;
};

// Runs the behaviour trees of one scene file: knows its nodes by key, what starts which tree, and the trees
// that run.
class ZintraZubManager : public engine::Ref {
public:
    using TreeTables = std::map<std::string, std::map<std::string, std::string>>;
    using FuncParamKeys = std::map<std::string, std::map<std::string, std::vector<std::string>>>;
    using BoolParams = zub::ZubBehaviacTree::BoolParams;
    using StringParams = zub::ZubBehaviacTree::StringParams;

    struct DestroyTree {
        void operator()(TreeAgent* tree) const { TreeAgent::destroy(tree); }
    };
    using TreePointer = std::unique_ptr<zub::ZubBehaviacTree, DestroyTree>;

    static ZintraZubManager* create() { return engine::createObject<ZintraZubManager>(); }
    ZintraZubManager();
    ~ZintraZubManager() override;

    // Sets the name of the scene file for error messages of its trees.
    void setZintraId(const std::string& id) { zintraId_ = id; }
    const std::string& getZintraId() const { return zintraId_; }

    // ---- Filled in by the scene reader. Nodes and controls may be destroyed at any time.

    void setZUBAnimationManager(ZUBAnimationManager* manager);
    ZUBAnimationManager* getZUBAnimationManager() const { return animationManager_; }
    void setRootNode(engine::Node* root) { root_ = root; }
    engine::Node* getRootNode() const { return root_; }

    // Stores a node under its key. If several nodes have the same key, the last one is used. If the node is a
    // control, a click on it runs the tree that the file has for this key.
    void onAssignZUBZintraZubManagerZintraName(const std::string& name, const std::string& key,
                                               engine::Node* node);
    void onResolveZUBControlZintra(const std::string& key, engine::Node* node);

    // Stores the manager of a scene file that is nested in this one, at any depth.
    void onAssignZUBZintraZubManagerZintraPath(const std::string& path, ZintraZubManager* manager);

    // To be called when a scene file with trees has been built. From then on its trees run and receive
    // messages whenever its root is running.
    void parseTreeMapAndStartUpdate();

    // The names of trees, by what starts them: first the kind ("btn", "func" or "msg"), then the key of the
    // button, the name of the function or the message.
    TreeTables treeTables;
    // The names of each function's parameters, listed under "boolKeys" and "stringKeys".
    FuncParamKeys funcParamKeys;

    // The managers of the outer files that have trees, from the outermost file inward. If this file has
    // trees, its own manager comes last, with an empty path.
    std::vector<RootZubManger> rootManagers;

    // ---- How trees call the game's own code.

    void setNotifyDevelopmentDelegate(NotifyDevelopmentDelegate* delegate) { delegate_ = delegate; }
    void setNotifyDevelopmentDelegate4AllChildren(NotifyDevelopmentDelegate* delegate);
    NotifyDevelopmentDelegate* getNotifyDevelopmentDelegate() const { return delegate_; }

    // Sets an observer, which tools use. The observer watches the trees that start from now on, and must
    // outlive them.
    void setTreeRunObserver(TreeRunObserver* observer) { observer_ = observer; }

    // ---- Starting trees. A tree is ticked for the first time before the function returns. Functions that
    // return a text return the name of the run: the name of the tree, "::" and a number. The name is empty if
    // nothing was started.

    std::string runBehaviacTree(const std::string& tree, const BoolParams& bools,
                                const StringParams& strings);
    std::string runBehaviacWhitFunName(const std::string& function, const BoolParams& bools,
                                       const StringParams& strings);
    void runBehaviacWhitButtonClick(const std::string& key);
    void runBehaviacWhitMsg(const engine::ValueMap& message);

    // Makes a run of a tree, which the caller has to start. Returns null if the tree cannot be loaded or may
    // not start.
    zub::ZubBehaviacTree* createBehaviacTree(const std::string& tree, const BoolParams& bools,
                                             const StringParams& strings);

    // Hands a run over to this manager. The manager ticks the run at its updates and destroys it after its
    // end.
    void addBehaviacTree(TreePointer tree, const std::string& runName) {
        newRuns_[runName] = std::move(tree);
    }

    // `getTreeIndex` and `getAnimIndex` return a new number at each call: one for a run of a tree, one for
    // the tag of a timeline.
    unsigned getTreeIndex() { return ++runCount_; }
    int getAnimIndex() { return ++timelineCount_; }

    // Sends a message to all scene files whose root is running, including this file.
    void messageSend(const std::string& key, const std::string& value);

    void onButtonClick(engine::Ref* sender, engine::Control::EventType event);
    // Called after a click on a button of a nested scene file. Runs the tree that this manager's own file has
    // for that button, if there is one.
    void onClickSubZubButton(const std::string& path, const std::string& key);
    void onTreeRunEnd(const std::string& runName) { endedRuns_.push_back(runName); }

    // Ticks all runs, then destroys those that have ended.
    void update(float seconds);
    // Ticks the run if it has reached the step that asks whether its waiting has ended.
    void updateTreeWithName(const std::string& runName);
    // Destroys the run; must not be called while runs are ticked.
    void removeBehaviacTree(const std::string& runName);

    AsyncWaiterContainer asyncWaiters;

    // ---- The following functions are for the steps of trees. A function that fails fills in `error` and
    // does nothing else.

    // ---- Files and nodes. A node that is not of the wanted class counts as missing.

    engine::Node* getNode(const std::string& key) const;  // returns the node with this key, or null
    ZintraZubManager* getSubManager(const std::string& path) const { return subManagers_.at(path); }
    ZintraZubManager* getZintraZubManagerByPath(const std::string& path, ZintraErrorInfo& error) const;
    ZUBAnimationManager* getSubZUBAnimationManager(const std::string& path) const;

    engine::Node* getNodeByKey(const std::string& key, ZintraErrorInfo& error) const;
    engine::Control* getControlByKey(const std::string& key, ZintraErrorInfo& error) const;
    spine::SkeletonAnimation* getSpineByKey(const std::string& key, ZintraErrorInfo& error) const;
    spine4::SkeletonAnimation* getSpine4ByKey(const std::string& key, ZintraErrorInfo& error) const;
    engine::Node* getSubzubNodeByKey(const std::string& path, const std::string& key,
                                     ZintraErrorInfo& error) const;
    engine::Control* getSubzubControlByKey(const std::string& path, const std::string& key,
                                           ZintraErrorInfo& error) const;
    spine::SkeletonAnimation* getSubzubSpineByKey(const std::string& path, const std::string& key,
                                                  ZintraErrorInfo& error) const;
    spine4::SkeletonAnimation* getSubzubSpine4ByKey(const std::string& path, const std::string& key,
                                                    ZintraErrorInfo& error) const;

    float getNodeGlobalPostionX(const std::string& key, ZintraErrorInfo& error) const;
    float getNodeGlobalPostionY(const std::string& key, ZintraErrorInfo& error) const;
    float getSubzubNodeGlobalPostionX(const std::string& path, const std::string& key,
                                      ZintraErrorInfo& error) const;
    float getSubzubNodeGlobalPostionY(const std::string& path, const std::string& key,
                                      ZintraErrorInfo& error) const;

    // ---- Timelines. `id` is the name of a timeline, or its number in older trees. `tag` is passed to
    // listeners; functions without a `tag` pass the next number of `getAnimIndex`.

    void playTimeLine(const std::string& id, ZintraErrorInfo& error);
    void playOneTimeLine(const std::string& id, int tag);
    void stopTimeLine(ZintraErrorInfo& error);
    void playSubzubTimeLine(const std::string& path, const std::string& id, ZintraErrorInfo& error);
    void stopSubzubTimeLine(const std::string& path, ZintraErrorInfo& error);

    // ---- The look of nodes.

    void showNode(const std::string& key, ZintraErrorInfo& error);
    void setLabelTitle(const std::string& key, const std::string& text, ZintraErrorInfo& error);
    void setSubzubLabelTitle(const std::string& path, const std::string& key, const std::string& text,
                             ZintraErrorInfo& error);
    void zubProgressBar(const std::string& key, float percentage, ZintraErrorInfo& error);
    void subzubProgressBar(const std::string& path, const std::string& key, float percentage,
                           ZintraErrorInfo& error);
    void setSpriteImage(const std::string& key, const std::string& file, ZintraErrorInfo& error);
    void setSubzubSpriteImage(const std::string& path, const std::string& key, const std::string& file,
                              ZintraErrorInfo& error);
    void setSpritePlist(const std::string& key, const std::string& sheet, const std::string& frame,
                        ZintraErrorInfo& error);
    void setSubzubSpritePlist(const std::string& path, const std::string& key, const std::string& sheet,
                              const std::string& frame, ZintraErrorInfo& error);

    // Moves the node from `start` to `end`, both in world coordinates, along the movement that is recorded in
    // `file`. Then calls `onEnd`.
    void runAnimFile(engine::Node* node, const std::string& file, engine::Vec2 start, engine::Vec2 end,
                     std::function<void()> onEnd, ZintraErrorInfo& error);
    void nodeSetAnimAction(const std::string& key, const std::string& file, engine::Vec2 start,
                           engine::Vec2 end, ZintraErrorInfo& error);

    // ---- Sounds and ads.

    void playWiseSound(const std::string& event, const std::string& bank, ZintraErrorInfo& error);
    bool rewardVideoIsLoad(const std::string& placement) const;

    // ---- Variables. All are texts. "Global" ones are shared by all scene files. Each file has its own
    // "coder" variables for the game's code and "custom" ones for trees. A variable that was never set is
    // read as empty or 0.

    void setGlobalDataVar(const std::string& name, const std::string& value);
    std::string getGlobalString(const std::string& name, ZintraErrorInfo& error) const;
    float getGlobalFloat(const std::string& name, ZintraErrorInfo& error) const;
    void setCoderDataVar(const std::string& name, const std::string& value) { coderVars_[name] = value; }
    std::string getCoderString(const std::string& name, ZintraErrorInfo& error) const;
    float getCoderFloat(const std::string& name, ZintraErrorInfo& error) const;
    void setCustomDataVar(const std::string& name, const std::string& value) { customVars_[name] = value; }
    std::string getCustomString(const std::string& name, ZintraErrorInfo& error) const;
    float getCustomFloat(const std::string& name, ZintraErrorInfo& error) const;

    // ---- Lists of texts. A list that was never written is empty. Indexes count from 0.

    void listVarAdd(const std::string& name, const std::string& value) { lists_[name].push_back(value); }
    float listVarCount(const std::string& name) { return static_cast<float>(lists_[name].size()); }
    void listVarDeleteAll(const std::string& name) { lists_[name].clear(); }
    void listVarDeleteOne(const std::string& name, int index, ZintraErrorInfo& error);
    std::string listVarIndexValue(const std::string& name, int index, ZintraErrorInfo& error);
    void listVarInsertBefore(const std::string& name, int index, const std::string& value,
                             ZintraErrorInfo& error);
    void listVarReplace(const std::string& name, int index, const std::string& value, ZintraErrorInfo& error);
    float listVarFindValueID(const std::string& name, const std::string& value, ZintraErrorInfo& error);
    bool listVarHasValue(const std::string& name, const std::string& value);
    void setList(const std::string& name, const std::vector<std::string>& list) { lists_[name] = list; }
    std::vector<std::string>& getGlobalVector(const std::string& name) { return lists_[name]; }

private:
    using Runs = std::map<std::string, TreePointer>;
    using Variables = std::map<std::string, std::string>;

    // Returns the name of the tree that a trigger starts, or null if it starts none. `table` is "btn", "func"
    // or "msg".
    const std::string* findTree(const std::string& table, const std::string& trigger) const;
    // Returns the full path of a tree's file, without the ending.
    std::string findTreeFile(const std::string& tree) const;

    template <class Item>
    Item* findItem(const std::string& key, ZintraErrorInfo& error) const;
    template <class Item>
    Item* findItemBelow(const std::string& path, const std::string& key, ZintraErrorInfo& error) const;
    engine::Vec2 getPlaceInWorld(const std::string& key, ZintraErrorInfo& error) const;
    std::string readVariable(const Variables& variables, const std::string& name,
                             ZintraErrorInfo& error) const;
    bool checkIndex(const std::string& list, int index, const char* action, ZintraErrorInfo& error);

    std::string zintraId_;
    std::map<std::string, engine::WeakPtr<engine::Node>> nodes_;
    std::map<const engine::Ref*, std::string> buttonKeys_;
    engine::RefMap<std::string, ZintraZubManager*> subManagers_;
    engine::RefPtr<ZUBAnimationManager> animationManager_;
    const engine::FileUtils::Moment made_;
    engine::WeakPtr<engine::Node> root_;
    engine::RefPtr<engine::EventListener> messageListener_;
    NotifyDevelopmentDelegate* delegate_ = nullptr;
    TreeRunObserver* observer_ = nullptr;
    Variables coderVars_, customVars_;
    std::map<std::string, std::vector<std::string>> lists_;

    // The runs of trees, by name; new runs wait in `newRuns_` until the end of the next update.
    Runs runs_, newRuns_;
    std::vector<std::string> endedRuns_;
    unsigned runCount_ = 0;
    int timelineCount_ = 0;
};

}  // namespace lumora
