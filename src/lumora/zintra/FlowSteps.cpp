// Steps of visual-logic trees that start something elsewhere: other trees, messages, ads and the game's own
// code.

#include "lumora/zintra/AdWaiters.h"
#include "lumora/zintra/TreeWaiters.h"
#include "lumora/zintra/ZintraZubManager.h"
#include "lumora/zintra/ZubBehaviacTree.h"

using namespace engine;
using namespace lumora;

namespace zub {

// ---- Other trees

void ZubBehaviacTree::customFunc(const std::string& block, const std::string& tree) {
    // The last argument is the manager in which the named tree is to run: the tree's own manager
    // here, that of a nested file in zubCustomFunc.
    startWaiting(block);
    ZintraErrorInfo none;
    runWaiter(SubTreeWaiter::create(manager_, this, callBoolParams_, callStringParams_, tree, manager_),
              none);
}

// Works like customFunc with another target. `ask` supplies the error object that
// getZintraZubManagerByPath takes as its last argument. For an unknown path `target` is null and
// is handed to the waiter as it is.
void ZubBehaviacTree::zubCustomFunc(const std::string& block, const std::string& path,
                                    const std::string& tree) {
    startWaiting(block);
    Manager* const target = ask(block, &Manager::getZintraZubManagerByPath, path);
    ZintraErrorInfo none;
    runWaiter(SubTreeWaiter::create(manager_, this, callBoolParams_, callStringParams_, tree, target), none);
}

// LoopWaiter takes the block where SubTreeWaiter takes a tree's name. This method doesn't set
// loopWaiter_ itself, which the next two methods depend on.
void ZubBehaviacTree::startLoop(const std::string& block) {
    startWaiting(block);
    ZintraErrorInfo none;
    runWaiter(LoopWaiter::create(manager_, this, callBoolParams_, callStringParams_, block), none);
}

// Gives 0 when no loop waiter is set. A float holds whole numbers exactly up to 16777216, far more
// rounds than a loop is likely to need.
float ZubBehaviacTree::getLoopTimes() {
    return loopWaiter_ ? static_cast<float>(loopWaiter_->getLoopTimes()) : 0;
}

// Without a loop waiter the call has no effect, so it may also come from a tree that no loop is
// running.
void ZubBehaviacTree::onLoopEnd() {
    if (loopWaiter_) loopWaiter_->onLoopEnd();
}

void ZubBehaviacTree::messageSend(const std::string& block, const std::string& message,
                                  const std::string& valueVariable) {
    // Sending ends within this call, so the step is started without a wait. `message` is used as
    // written, but `valueVariable` is only a name: if that variable holds "12", "12" is sent.
    onTreeStepStart(block);
    manager_->messageSend(message, getLocalTreeString(valueVariable));
}

// ---- Ads

void ZubBehaviacTree::showInterstitialAds(const std::string& block, const std::string& placement) {
    // The wait is opened before the waiter runs. In contrast to the steps for other trees, what
    // the waiter writes to `error` goes to processError together with the block.
    startWaiting(block);
    ZintraErrorInfo error;
    runWaiter(InterstitialAdWaiter::create(manager_, this, placement), error);
    processError(block, error);
}

void ZubBehaviacTree::showRewardVideoAds(const std::string& block, const std::string& placement) {
    startWaiting(block);
    ZintraErrorInfo error;
    runWaiter(RewardedAdWaiter::create(manager_, this, placement), error);
    processError(block, error);
}

// A question, not a step: it has no block, so it neither starts a step nor reports an error.
bool ZubBehaviacTree::rewardVideoIsLoad(const std::string& placement) {
    return manager_->rewardVideoIsLoad(placement);
}

// ---- The game's own code

void ZubBehaviacTree::notify(const std::string& block, bool wait, const std::vector<std::string>& variables,
                             const FindNode& findNode) {
    // The game may call notifyDevelopmentEnd while onNotifyDevelopment is still running, so the
    // wait has to be open before the waiter runs.
    startWaiting(block);
    // `variables` must hold at least one name, because front() of an empty vector is undefined.
    // The callers below pass one or two.
    const std::string key = getLocalTreeString(variables.front());
    // Without a second name the game gets an empty text, which it can't tell from a variable that
    // holds an empty text.
    const std::string param = variables.size() > 1 ? getLocalTreeString(variables[1]) : std::string();
    ZintraErrorInfo error;
    // An empty `findNode` means that no node was asked for. If a search fails, the game is still
    // called, with a null node, and processError gets what the search wrote to `error`.
    Node* const node = findNode ? findNode(error) : nullptr;
    runWaiter(NotifyDevelopmentWaiter::create(manager_, this, key, param, wait, node), error);
    processError(block, error);
}

// The search is only packed up here and runs inside notify, after the step has started, so that it
// shares the error object with the waiter. The key is copied, but the tree is held by a plain
// pointer, so the function must not outlive the tree.
ZubBehaviacTree::FindNode ZubBehaviacTree::finder(const std::string& nodeKey) {
    return [this, nodeKey](ZintraErrorInfo& error) { return manager_->getNodeByKey(nodeKey, error); };
}

ZubBehaviacTree::FindNode ZubBehaviacTree::finder(const std::string& path, const std::string& nodeKey) {
    return [=, this](ZintraErrorInfo& error) { return manager_->getSubzubNodeByKey(path, nodeKey, error); };
}

// The argument names a variable. If `keyVariable` is "k" and k holds "open", the game gets the key
// "open", an empty param and no node.
void ZubBehaviacTree::notifyDevelopment(const std::string& block, const std::string& keyVariable) {
    notify(block, false, {keyVariable});
}

void ZubBehaviacTree::notifyDevelopmentWait(const std::string& block, const std::string& keyVariable) {
    notify(block, true, {keyVariable});
}

// The order in the braces matters: notify takes the first name for the key and the second for the
// param.
void ZubBehaviacTree::notifyDevelopmentWithParam(const std::string& block, const std::string& keyVariable,
                                                 const std::string& paramVariable) {
    notify(block, false, {keyVariable, paramVariable});
}

void ZubBehaviacTree::notifyDevelopmentWithParamWait(const std::string& block, const std::string& keyVariable,
                                                     const std::string& paramVariable) {
    notify(block, true, {keyVariable, paramVariable});
}

void ZubBehaviacTree::notifyDevelopmentWithParamAndNode(const std::string& block,
                                                        const std::string& keyVariable,
                                                        const std::string& paramVariable,
                                                        const std::string& nodeKey) {
    notify(block, false, {keyVariable, paramVariable}, finder(nodeKey));
}

// Differs from the method above only in the flag, which the waiter passes on to the delegate.
void ZubBehaviacTree::notifyDevelopmentWithParamAndNodeWait(const std::string& block,
                                                            const std::string& keyVariable,
                                                            const std::string& paramVariable,
                                                            const std::string& nodeKey) {
    notify(block, true, {keyVariable, paramVariable}, finder(nodeKey));
}

void ZubBehaviacTree::notifyDevelopmentWithParamAndSubzubNode(const std::string& block,
                                                              const std::string& keyVariable,
                                                              const std::string& paramVariable,
                                                              const std::string& path,
                                                              const std::string& nodeKey) {
    notify(block, false, {keyVariable, paramVariable}, finder(path, nodeKey));
}

// The path goes to the finder before the node's key. Both are strings, so swapping them would
// still compile.
void ZubBehaviacTree::notifyDevelopmentWithParamAndSubzubNodeWait(const std::string& block,
                                                                  const std::string& keyVariable,
                                                                  const std::string& paramVariable,
                                                                  const std::string& path,
                                                                  const std::string& nodeKey) {
    notify(block, true, {keyVariable, paramVariable}, finder(path, nodeKey));
}

void ZubBehaviacTree::updateSubZintraVariables(const std::string& block, const std::string& path,
                                               const std::string& displayName) {
    onTreeStepStart(block);
    ZintraErrorInfo error;
    if (NotifyDevelopmentDelegate* const game = manager_->getNotifyDevelopmentDelegate()) {
        // An unknown path doesn't stop the call: the game then gets a null subManager, and `error`
        // is reported afterwards.
        Manager* const below = manager_->getZintraZubManagerByPath(path, error);
        game->onNotifyUpdateSubZintraVariables({manager_, below, displayName});
    } else {
        // Without a delegate nobody can renew the variables, so the step reports an error of the
        // Tree kind, with the display name at the end of its text.
        error = {ZintraErrorInfo::Tree, "没有找到更新子zintra的所有程序变量的代理:displayName" + displayName};
    }
    // Reached from both branches, so it also has to accept an error object that nothing has been
    // written to.
    processError(block, error);
}

}  // namespace zub
