#pragma once

#include <functional>
#include <map>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vec2.h"
#include "engine/base/WeakListener.h"
#include "lumora/zintra/WaitableStateBase.h"
#include "trees/TreeAgent.h"

class TreeRunObserver;

namespace engine {
class Node;
}

namespace lumora {
class LoopWaiter;
class ZintraZubManager;
class ZUBAnimationManager;
}  // namespace lumora

namespace zub {

class ZubBehaviacTree;

class ZubBehaviacTreeDelegate {
public:
    virtual ~ZubBehaviacTreeDelegate() = default;
    virtual void onTreeRunningEnd(ZubBehaviacTree* tree, TreeStatus status, const std::string& runName) = 0;
};

// One run of a behaviour tree, with all steps that trees can do. The manager of the tree's scene file makes,
// ticks and destroys it.
//
// Steps that do something get the name of their block in the tree as first parameter, for the observer. If
// something goes wrong, a step returns 0, "" or false and the tree goes on. A parameter called ...Variable
// names a number or text that the tree has stored; one that was never stored is 0 or "".
//
// Steps on a node come in pairs: one takes the key of a node in the tree's own scene file, the other the path
// of a nested scene file and a key in that file.
class ZubBehaviacTree : public TreeAgent {
public:
    using BoolParams = std::map<std::string, bool>;
    using StringParams = std::map<std::string, std::string>;

    ZubBehaviacTree();
    ~ZubBehaviacTree() override;

    // Prepares the run; to be called before it starts. `bools` and `strings` are the parameters of the tree,
    // by name.
    void setUp(lumora::ZintraZubManager* manager, const std::string& runName, TreeRunObserver* observer,
               const BoolParams& bools, const StringParams& strings);

    // Returns whether a tree may start. Keeps trees from starting each other without end: after 100 nested
    // starts, logs an error and returns false until the outermost start has returned.
    static bool mayStart(const std::string& tree);

    // Starts the run with its first tick. The manager and the delegates are told when the run ends, with
    // success or failure.
    void runBehaviacTree();
    void update();
    // Called when the waiting of the tree has ended. If the tree has already reached the step that asks for
    // the state, ticks the tree at once.
    void updateBySubTree();

    const std::string& getRunName() const { return runName_; }

    // Adds a delegate, which is told when the run ends. A delegate that was added twice is told twice, and
    // must be removed twice.
    void addZubBehaviacTreeDelegate(ZubBehaviacTreeDelegate* delegate) { delegates_.emplace_back(delegate); }
    void removeZubBehaviacTreeDelegate(const ZubBehaviacTreeDelegate* delegate);
    void removeAllZubBehaviacTreeDelegate() { delegates_.clear(); }

    void setLoopWaiter(lumora::LoopWaiter* waiter);

    // Sets the waiter that tells the tree when to go on. A tree has one waiter at a time, so the previous one
    // is dropped.
    void setWaitableStateBase(lumora::WaitableStateBase* waiter);
    void runWaiter(lumora::WaitableStateBase* waiter, ZintraErrorInfo& error);

    // ---- Properties that trees read and set.

    bool temporaryVariablesBool = false;
    float temporaryVariablesFloat = 0;
    int temporaryVariablesInt = 0;
    std::string temporaryVariablesString;
    bool videoIsSuccess = false;  // whether the last rewarded ad gave its reward

    // ---- Nodes.

    void showNode(const std::string& block, const std::string& key);
    void showZubNode(const std::string& block, const std::string& path, const std::string& key);
    void hiddenNode(const std::string& block, const std::string& key);
    void hiddenZubNode(const std::string& block, const std::string& path, const std::string& key);
    void showSelf(const std::string& block);  // shows the root of the scene file
    void hiddenSelf(const std::string& block);
    bool isHiddenNode(const std::string& key);
    bool isHiddenZubNode(const std::string& path, const std::string& key);

    void nodeSetPos(const std::string& block, const std::string& key, const std::string& xVariable,
                    const std::string& yVariable);
    void sceneNodeSetPos(const std::string& block, const std::string& path, const std::string& key,
                         const std::string& xVariable, const std::string& yVariable);
    void setNodeScale(const std::string& block, const std::string& key, const std::string& xVariable,
                      const std::string& yVariable);
    void setSubzubNodeScale(const std::string& block, const std::string& path, const std::string& key,
                            const std::string& xVariable, const std::string& yVariable);
    void setNodeRotation(const std::string& block, const std::string& key, float degrees);
    void setSubzubNodeRotation(const std::string& block, const std::string& path, const std::string& key,
                               float degrees);

    float nodeGetPosX(const std::string& key);
    float nodeGetPosY(const std::string& key);
    float sceneNodeGetPosX(const std::string& path, const std::string& key);
    float sceneNodeGetPosY(const std::string& path, const std::string& key);
    float nodeGetGlobalPosX(const std::string& key);  // x of the node in world coordinates
    float nodeGetGlobalPosY(const std::string& key);
    float sceneNodeGetGlobalPosX(const std::string& path, const std::string& key);
    float sceneNodeGetGlobalPosY(const std::string& path, const std::string& key);

    // ---- Buttons, texts, pictures, skeletons and sounds. Some changes take time; the tree does not wait for
    // their end.

    void setButtonEnable(const std::string& block, const std::string& key, bool enabled);
    void setSubzubButtonEnable(const std::string& block, const std::string& path, const std::string& key,
                               bool enabled);
    void setLabelTitle(const std::string& block, const std::string& key, const std::string& text);
    void setSceneLabelTitle(const std::string& block, const std::string& path, const std::string& key,
                            const std::string& text);
    void labelNumberIncrease(const std::string& block, const std::string& key,
                             const std::string& secondsVariable, const std::string& fromVariable,
                             const std::string& toVariable);
    void sceneLabelNumberIncrease(const std::string& block, const std::string& path, const std::string& key,
                                  const std::string& secondsVariable, const std::string& fromVariable,
                                  const std::string& toVariable);
    void zubProgressBar(const std::string& block, const std::string& key, float percentage);
    void sceneProgressBar(const std::string& block, const std::string& path, const std::string& key,
                          float percentage);
    void progressBarUpdate(const std::string& block, const std::string& key,
                           const std::string& secondsVariable, const std::string& fromVariable,
                           const std::string& toVariable);
    void sceneProgressBarUpdate(const std::string& block, const std::string& path, const std::string& key,
                                const std::string& secondsVariable, const std::string& fromVariable,
                                const std::string& toVariable);

    void setSpriteImage(const std::string& block, const std::string& key, const std::string& fileVariable);
    void setSubzubSpriteImage(const std::string& block, const std::string& path, const std::string& key,
                              const std::string& fileVariable);
    void setSpritePlist(const std::string& block, const std::string& key, const std::string& sheetVariable,
                        const std::string& frameVariable);
    void setSubzubSpritePlist(const std::string& block, const std::string& path, const std::string& key,
                              const std::string& sheetVariable, const std::string& frameVariable);

    void setSpineSkeletonSkin(const std::string& block, const std::string& key, const std::string& skin);
    void setSubZubSpineSkeletonSkin(const std::string& block, const std::string& path, const std::string& key,
                                    const std::string& skin);
    void setSpineSkelFrame(const std::string& block, const std::string& key, const std::string& animation,
                           bool loop);
    void setSubZubSpineSkelFrame(const std::string& block, const std::string& path, const std::string& key,
                                 const std::string& animation, bool loop);
    void setSpine4SkeletonSkin(const std::string& block, const std::string& key, const std::string& skin);
    void setSubZubSpine4SkeletonSkin(const std::string& block, const std::string& path,
                                     const std::string& key, const std::string& skin);
    void setSpine4SkelFrame(const std::string& block, const std::string& key, const std::string& animation,
                            bool loop);
    void setSubZubSpine4SkelFrame(const std::string& block, const std::string& path, const std::string& key,
                                  const std::string& animation, bool loop);

    void playWiseSound(const std::string& block, const std::string& eventVariable,
                       const std::string& bankVariable);

    // ---- Timelines. `id` is the name of a timeline, or its number in older trees. After a step called
    // ...Wait, the tree asks for the state of the timeline, which is a failure if the timeline was stopped.
    // `callback` is the name of a tree that runs after the timeline.

    void playTimeLine(const std::string& block, const std::string& id);
    void playSubzubTimeLine(const std::string& block, const std::string& path, const std::string& id);
    void stopTimeLine(const std::string& block);
    void stopSubzubTimeLine(const std::string& block, const std::string& path);
    void playTimeLineWait(const std::string& block, const std::string& id);
    void playSubzubTimeLineWait(const std::string& block, const std::string& path, const std::string& id);
    void playTimeLineWithCallBack(const std::string& block, const std::string& id,
                                  const std::string& callback);
    void playSubzubTimeLineWithCallBack(const std::string& block, const std::string& path,
                                        const std::string& id, const std::string& callback);

    // ---- Recorded movements, which are replayed between two points in world coordinates.

    void nodeSetAnimAction(const std::string& block, const std::string& key, const std::string& file,
                           const std::string& startXVariable, const std::string& startYVariable,
                           const std::string& endXVariable, const std::string& endYVariable);
    void nodeSetAnimWaitAction(const std::string& block, const std::string& key, const std::string& file,
                               const std::string& startXVariable, const std::string& startYVariable,
                               const std::string& endXVariable, const std::string& endYVariable);
    void nodeSetAnimActionWithCallBack(const std::string& block, const std::string& key,
                                       const std::string& file, const std::string& callback,
                                       const std::string& startXVariable, const std::string& startYVariable,
                                       const std::string& endXVariable, const std::string& endYVariable);

    // ---- Numbers and texts that this run has stored, and the parameters that it was started with.

    void storageTemporaryVariables(const std::string& name, float value);
    void storageTemporaryVariablesString(const std::string& name, const std::string& value);
    float getLocalTreeFloat(const std::string& name);
    std::string getLocalTreeString(const std::string& name);
    bool getFunBoolVar(const std::string& name);
    std::string getFunStringVar(const std::string& name);

    // Adds a parameter that is passed to all trees that this tree starts from now on, until
    // `clearFunLocalMap` is called.
    void addFunLocalBoolToMap(const std::string& name, bool value);
    void addFunLocalStringToMap(const std::string& name, const std::string& value);
    void clearFunLocalMap();

    // ---- Variables that outlive a run of a tree. "Global" ones are shared by all scene files. Each file has
    // its own "coder" variables for the game's code and "custom" ones for trees.

    float getGlobalFloat(const std::string& name);
    std::string getGlobalString(const std::string& name);
    void setGlobalDataVar(const std::string& block, const std::string& name, const std::string& value);
    float getCoderFloat(const std::string& name);
    std::string getCoderString(const std::string& name);
    void setCoderDataVar(const std::string& block, const std::string& name, const std::string& value);
    void setSubZintraCoderDataVar(const std::string& block, const std::string& path, const std::string& name,
                                  const std::string& value);
    float getCustomFloat(const std::string& name);
    std::string getCustomString(const std::string& name);
    void setCustomDataVar(const std::string& block, const std::string& name, const std::string& value);
    void addCustomDataVar(const std::string& block, const std::string& name, float delta);

    // ---- Lists of this scene file. Indexes count from 0. An item can only be inserted in front of an
    // existing item.

    void globalListVarAdd(const std::string& block, const std::string& list, const std::string& value);
    void globalListVarDeleteAll(const std::string& block, const std::string& list);
    void globalListVarDeleteOne(const std::string& block, const std::string& list, int index);
    void globalListVarInsertBefore(const std::string& block, const std::string& list, int index,
                                   const std::string& value);
    void globalListVarReplace(const std::string& block, const std::string& list, int index,
                              const std::string& value);
    float globalListVarCount(const std::string& list);
    bool globalListVarHasValue(const std::string& list, const std::string& value);
    // Returns the index of a value, or 0 if the list does not hold the value.
    float globalListVarFindValueID(const std::string& list, const std::string& value);
    std::string globalListVarIndexValue(const std::string& list, int index);

    // ---- Texts.

    bool stringEqual(const std::string& aVariable, const std::string& bVariable);
    float stringLen(const std::string& variable);  // the length of a stored text, in bytes
    std::string stringLink(const std::string& aVariable, const std::string& bVariable);
    std::string stringLinkMoreOperator(const std::string& aVariable, const std::string& bVariable,
                                       const std::string& cVariable, const std::string& dVariable,
                                       const std::string& eVariable);
    // Returns the text of `key` in the player's language, in which the text stored as `variable` replaces
    // "%s".
    std::string localizedText(const std::string& key, const std::string& variable);
    bool findSubString(const std::string& textVariable, const std::string& partVariable);
    float stringToFloat(const std::string& text);
    std::string floatToString(float value);              // writes the number with six decimals
    std::string floatFormat(float value, int decimals);  // writes this many decimals and cuts off the rest

    // ---- Numbers.

    // Applies an operation to a stored number. `operation` is an index in the table `operations` in
    // DataSteps.cpp.
    float numberOperator(const std::string& variable, int operation);
    float numModOperator(const std::string& dividendVariable, const std::string& divisorVariable);
    // Rounds a stored number and returns it as text: adds 0.5, then cuts the decimals off.
    std::string numRandOperator(const std::string& variable);
    float randOperator(const std::string& aVariable, const std::string& bVariable);

    // ---- Other trees. `startLoop` runs the tree named `block` again and again, until one of the runs calls
    // `onLoopEnd`.

    void customFunc(const std::string& block, const std::string& tree);
    void zubCustomFunc(const std::string& block, const std::string& path, const std::string& tree);
    void startLoop(const std::string& block);
    float getLoopTimes();  // number of this run in its loop, counted from 1; 0 if no loop runs this tree
    void onLoopEnd();

    // Sends a message to all scene files whose root is running, including this file.
    void messageSend(const std::string& block, const std::string& message, const std::string& valueVariable);

    // ---- Ads.

    void showInterstitialAds(const std::string& block, const std::string& placement);
    void showRewardVideoAds(const std::string& block, const std::string& placement);
    bool rewardVideoIsLoad(const std::string& placement);

    // ---- Calls into the game's own code. Only after a step called ...Wait may the tree ask for the state of
    // the call.

    void notifyDevelopment(const std::string& block, const std::string& keyVariable);
    void notifyDevelopmentWait(const std::string& block, const std::string& keyVariable);
    void notifyDevelopmentWithParam(const std::string& block, const std::string& keyVariable,
                                    const std::string& paramVariable);
    void notifyDevelopmentWithParamWait(const std::string& block, const std::string& keyVariable,
                                        const std::string& paramVariable);
    void notifyDevelopmentWithParamAndNode(const std::string& block, const std::string& keyVariable,
                                           const std::string& paramVariable, const std::string& nodeKey);
    void notifyDevelopmentWithParamAndNodeWait(const std::string& block, const std::string& keyVariable,
                                               const std::string& paramVariable, const std::string& nodeKey);
    void notifyDevelopmentWithParamAndSubzubNode(const std::string& block, const std::string& keyVariable,
                                                 const std::string& paramVariable, const std::string& path,
                                                 const std::string& nodeKey);
    void notifyDevelopmentWithParamAndSubzubNodeWait(const std::string& block, const std::string& keyVariable,
                                                     const std::string& paramVariable,
                                                     const std::string& path, const std::string& nodeKey);

    // Asks the game to renew the variables of a nested scene file.
    void updateSubZintraVariables(const std::string& block, const std::string& path,
                                  const std::string& displayName);

    // ---- The state of what the tree waits for. Each function returns the state of what was started last.
    // The functions have different names only so that readers of a tree see what it waits for.

    TreeStatus getTimeLineState(const std::string& id);
    TreeStatus getSubzubTimeLineState(const std::string& path, const std::string& id);
    TreeStatus getNodeAnimState(const std::string& key, const std::string& file);
    TreeStatus getTreeState();
    TreeStatus getSubZubTreeState(const std::string& path);
    TreeStatus getLoopState(const std::string& block);
    TreeStatus getNotifyDevelopmentState(const std::string& key);
    TreeStatus getInterstitialAdsState(const std::string& placement);
    TreeStatus getRewardVideoAdsState(const std::string& placement);

private:
    using Manager = lumora::ZintraZubManager;
    using FindNode = std::function<engine::Node*(ZintraErrorInfo&)>;

    // ---- Reports to the observer.

    void onTreeStepStart(const std::string& block);
    void processError(const std::string& block, const ZintraErrorInfo& error);

    // ---- What most steps have in common.

    // Calls `service`, a function of the manager, and returns its result. If the function fills in an error,
    // reports the error.
    template <class Service, class... Arguments>
    auto ask(const std::string& block, Service service, const Arguments&... arguments) {
        ZintraErrorInfo error;
        if constexpr (std::is_void_v<decltype((manager_->*service)(arguments..., error))>) {
            (manager_->*service)(arguments..., error);
            processError(block, error);
        } else {
            auto result = (manager_->*service)(arguments..., error);
            processError(block, error);
            return result;
        }
    }

    // Does a whole step of a tree: reports that the step starts, then calls `service`, a function of the
    // manager.
    template <class Service, class... Arguments>
    void serve(const std::string& block, Service service, const Arguments&... arguments) {
        onTreeStepStart(block);
        ask(block, service, arguments...);
    }

    // Does a whole step of a tree: reports that the step starts, calls `find`, a function of the manager, and
    // passes the result to `change`. If `find` finds nothing, `change` is not called.
    template <class Find, class Change, class... Names>
    void change(const std::string& block, const Change& change, Find find, const Names&... names) {
        onTreeStepStart(block);
        if (auto* const found = ask(block, find, names...)) change(*found);
    }

    // ---- Stored values.

    engine::Vec2 getPoint(const std::string& xVariable, const std::string& yVariable);
    template <class Value>
    Value findStored(const std::map<std::string, Value>& values, const std::string& name, const char* kind);

    // ---- Waiting.

    void startWaiting(const std::string& block);
    void waitForTimeLine(const std::string& block, const std::string& id,
                         lumora::ZUBAnimationManager* player);
    void followTimeLine(const std::string& block, const std::string& id, const std::string& callback,
                        lumora::ZUBAnimationManager* player);
    FindNode finder(const std::string& nodeKey);
    FindNode finder(const std::string& path, const std::string& nodeKey);
    void notify(const std::string& block, bool wait, const std::vector<std::string>& variables,
                const FindNode& findNode = {});
    lumora::WaitableStateBase::RunningState takeState();
    TreeStatus getWaitableState();

    Manager* manager_ = nullptr;  // the manager that owns this tree
    std::string runName_;
    TreeRunObserver* observer_ = nullptr;
    bool running_ = false;
    bool asking_ = false;  // whether the tree has reached the step that asks for the end of the waiting
    engine::RefPtr<lumora::WaitableStateBase> waiter_;
    engine::WeakPtr<lumora::LoopWaiter> loopWaiter_;  // the loop that runs this tree, or null
    std::vector<engine::WeakListener<ZubBehaviacTreeDelegate>> delegates_;

    std::map<std::string, float> numbers_;
    StringParams strings_;
    // `funBoolParams_` are the parameters of this run, `callBoolParams_` those for trees that it starts.
    BoolParams funBoolParams_, callBoolParams_;
    StringParams funStringParams_, callStringParams_;
};

}  // namespace zub
