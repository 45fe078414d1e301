#pragma once
// One run of a visual-logic tree, and all that trees can do.
//
// Steps that act take the name of their block first, for whoever watches the run. Whatever goes wrong, a step
// gives 0, "" or false and the tree goes on. Parameters called ...Variable name a number or a text that the
// tree has stored before; one that was never stored counts as 0 or "".
//
// Steps on a node come in pairs: for the tree's own file, by the node's key, and for a file below, by the
// file's path and the key in it.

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

// Made, ticked and destroyed by the manager of its scene file.
class ZubBehaviacTree : public TreeAgent {
public:
    using BoolParams = std::map<std::string, bool>;
    using StringParams = std::map<std::string, std::string>;

    ZubBehaviacTree();
    ~ZubBehaviacTree() override;

    // What the run is started with.
    void setUp(lumora::ZintraZubManager* manager, const std::string& runName, TreeRunObserver* observer,
               const BoolParams& bools, const StringParams& strings);

    // False, with a line in the log, once so many runs have started inside each other that there will be no
    // end. Nothing more may start then before the outermost one returns.
    static bool mayStart(const std::string& tree);

    // The first tick happens inside. A run that ends, however that is, tells its manager and the delegates.
    void runBehaviacTree();
    void update();
    void updateBySubTree();  // what the tree waits for has ended: a tick, if the tree is asking for it

    const std::string& getRunName() const { return runName_; }

    // Told when the run ends. One that was added twice is told twice, and removed once.
    void addZubBehaviacTreeDelegate(ZubBehaviacTreeDelegate* delegate) { delegates_.emplace_back(delegate); }
    void removeZubBehaviacTreeDelegate(const ZubBehaviacTreeDelegate* delegate);
    void removeAllZubBehaviacTreeDelegate() { delegates_.clear(); }

    void setLoopWaiter(lumora::LoopWaiter* waiter);

    // The tree waits for one thing at a time: what it waited for before is dropped.
    void setWaitableStateBase(lumora::WaitableStateBase* waiter);
    void runWaiter(lumora::WaitableStateBase* waiter, ZintraErrorInfo& error);

    // ---- Properties that trees read and set.
    bool temporaryVariablesBool = false;
    float temporaryVariablesFloat = 0;
    int temporaryVariablesInt = 0;
    std::string temporaryVariablesString;
    bool videoIsSuccess = false;  // the last rewarded ad gave its reward

    // ---- Nodes.
    void showNode(const std::string& block, const std::string& key);
    void showZubNode(const std::string& block, const std::string& path, const std::string& key);
    void hiddenNode(const std::string& block, const std::string& key);
    void hiddenZubNode(const std::string& block, const std::string& path, const std::string& key);
    void showSelf(const std::string& block);  // the root of the file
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
    float nodeGetGlobalPosX(const std::string& key);  // in the world
    float nodeGetGlobalPosY(const std::string& key);
    float sceneNodeGetGlobalPosX(const std::string& path, const std::string& key);
    float sceneNodeGetGlobalPosY(const std::string& path, const std::string& key);

    // ---- Buttons, texts, pictures, skeletons and sounds. Changes over time do not hold the tree up.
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

    // ---- Timelines, by number as text. Those that wait are followed by the question for their state, which
    // fails when the timeline was stopped. A callback is the name of a tree that runs at the end.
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

    // ---- Recorded movements, replayed between two points of the world.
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

    // ---- Numbers and texts of this run, and what it was started with.
    void storageTemporaryVariables(const std::string& name, float value);
    void storageTemporaryVariablesString(const std::string& name, const std::string& value);
    float getLocalTreeFloat(const std::string& name);
    std::string getLocalTreeString(const std::string& name);
    bool getFunBoolVar(const std::string& name);
    std::string getFunStringVar(const std::string& name);

    // What trees that this one starts are started with, from now on.
    void addFunLocalBoolToMap(const std::string& name, bool value);
    void addFunLocalStringToMap(const std::string& name, const std::string& value);
    void clearFunLocalMap();

    // ---- Variables that outlive the run: of all files; of this file, set by the game; of this file, set by
    // trees.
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

    // ---- Lists of this file. Places count from 0; nothing can be inserted at the end.
    void globalListVarAdd(const std::string& block, const std::string& list, const std::string& value);
    void globalListVarDeleteAll(const std::string& block, const std::string& list);
    void globalListVarDeleteOne(const std::string& block, const std::string& list, int index);
    void globalListVarInsertBefore(const std::string& block, const std::string& list, int index,
                                   const std::string& value);
    void globalListVarReplace(const std::string& block, const std::string& list, int index,
                              const std::string& value);
    float globalListVarCount(const std::string& list);
    bool globalListVarHasValue(const std::string& list, const std::string& value);
    float globalListVarFindValueID(const std::string& list, const std::string& value);  // 0 also for none
    std::string globalListVarIndexValue(const std::string& list, int index);

    // ---- Texts.
    bool stringEqual(const std::string& aVariable, const std::string& bVariable);
    float stringLen(const std::string& variable);  // in bytes
    std::string stringLink(const std::string& aVariable, const std::string& bVariable);
    std::string stringLinkMoreOperator(const std::string& aVariable, const std::string& bVariable,
                                       const std::string& cVariable, const std::string& dVariable,
                                       const std::string& eVariable);
    std::string localizedText(const std::string& key, const std::string& variable);  // that fills its "%s"
    bool findSubString(const std::string& textVariable, const std::string& partVariable);
    float stringToFloat(const std::string& text);
    std::string floatToString(float value);              // with six decimals
    std::string floatFormat(float value, int decimals);  // the rest is cut off

    // ---- Numbers.
    float numberOperator(const std::string& variable, int operation);  // the numbers stand beside the table
    float numModOperator(const std::string& dividendVariable, const std::string& divisorVariable);
    std::string numRandOperator(const std::string& variable);  // a whole number
    float randOperator(const std::string& aVariable, const std::string& bVariable);

    // ---- Other trees. The loop runs the tree of the block's name until one of its runs ends it.
    void customFunc(const std::string& block, const std::string& tree);
    void zubCustomFunc(const std::string& block, const std::string& path, const std::string& tree);
    void startLoop(const std::string& block);
    float getLoopTimes();  // in a tree that a loop runs, from 1
    void onLoopEnd();

    // To all scene files on stage.
    void messageSend(const std::string& block, const std::string& message, const std::string& valueVariable);

    // ---- Ads.
    void showInterstitialAds(const std::string& block, const std::string& placement);
    void showRewardVideoAds(const std::string& block, const std::string& placement);
    bool rewardVideoIsLoad(const std::string& placement);

    // ---- The game's own code. Only after those that wait may the tree ask for their state.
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

    // Asks the game to renew the variables of a file below.
    void updateSubZintraVariables(const std::string& block, const std::string& path,
                                  const std::string& displayName);

    // ---- How what the tree waits for stands. The names tell readers of a tree what that is; each tells of
    // whatever was started last.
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

    // ---- Reports, for whoever watches.
    void onTreeStepStart(const std::string& block);
    void processError(const std::string& block, const ZintraErrorInfo& error);

    // ---- Steps.

    // What a service of the manager gives. Its error is reported.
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

    // A whole step that lets a service of the manager do the work.
    template <class Service, class... Arguments>
    void serve(const std::string& block, Service service, const Arguments&... arguments) {
        onTreeStepStart(block);
        ask(block, service, arguments...);
    }

    // A whole step that changes what a service of the manager finds.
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

    Manager* manager_ = nullptr;  // owns this tree
    std::string runName_;
    TreeRunObserver* observer_ = nullptr;
    bool running_ = false;
    bool asking_ = false;  // for the state of what it waits for
    engine::RefPtr<lumora::WaitableStateBase> waiter_;
    engine::WeakPtr<lumora::LoopWaiter> loopWaiter_;  // of the loop that runs this tree
    std::vector<engine::WeakListener<ZubBehaviacTreeDelegate>> delegates_;

    std::map<std::string, float> numbers_;
    StringParams strings_;
    BoolParams funBoolParams_, callBoolParams_;  // given to this run, and by it to others
    StringParams funStringParams_, callStringParams_;
};

}  // namespace zub
