// Steps of visual-logic trees that show, change and play something.

#include "engine/widgets/Control.h"
#include "lumora/zintra/AnimationWaiters.h"
#include "lumora/zintra/Numbers.h"
#include "lumora/zintra/TimelineWaiters.h"
#include "lumora/zintra/ZintraZubManager.h"
#include "lumora/zintra/ZubBehaviacTree.h"
#include "skeleton/SkeletonAnimation.h"

using namespace engine;
using namespace lumora;

namespace zub {

// ---- Changes to a node of the tree's own scene file or of a nested file. Each function returns a change
// that is made later, when the node has been found. Numbers that the tree has stored are read only then.

static auto show(bool visible) {
    // The flag is copied into the returned function, which can therefore run after show has
    // returned.
    return [visible](Node& node) { node.setVisible(visible); };
}

// Copies the names of the variables, not their values. If x names a variable that is 50 now and
// 120 when the node is found, the node is placed at 120. The tree is held by a plain pointer and
// must still exist then.
static auto placeAt(ZubBehaviacTree* tree, const std::string& x, const std::string& y) {
    return [=](Node& node) {
        node.setPosition(Vec2{tree->getLocalTreeFloat(x), tree->getLocalTreeFloat(y)});
    };
}

// Reads its two variables as late as placeAt does. Values of 2 and 0.5 make the node twice as wide
// and half as high as at scale 1.
static auto scaleTo(ZubBehaviacTree* tree, const std::string& x, const std::string& y) {
    return [=](Node& node) {
        const Vec2 scale{tree->getLocalTreeFloat(x), tree->getLocalTreeFloat(y)};
        node.setScale(scale.x, scale.y);
    };
}

// The angle is a fixed number from the step, not the name of a variable, so nothing is left to be
// read later.
static auto turnTo(float degrees) {
    return [degrees](Node& node) { node.setRotation(degrees); };
}

// Takes a Control where the changes above take a Node, so it has to be paired with a finder that
// returns controls.
static auto enable(bool enabled) {
    return [enabled](Control& control) { control.setEnabled(enabled); };
}

// In Spine, a new skin alone can leave slots with what they showed before. Resetting the slots
// afterwards makes them take their setup attachments from the new skin; resetting them first would
// still use the old one.
static auto dress(const std::string& skin) {
    return [skin](skeleton::SkeletonNode& skeleton) {
        skeleton.setSkin(skin);
        skeleton.setSlotsToSetupPose();
    };
}

// Track 0 is used for each animation set here, so a new one takes the place of the one before
// instead of being mixed on top of it.
static auto animate(const std::string& animation, bool loop) {
    return [=](skeleton::SkeletonNode& skeleton) { skeleton.setAnimation(0, animation, loop); };
}

// A function that moves the number or percentage of a node from one value to another.
using RunNumber = void (*)(ZintraZubManager*, ZubBehaviacTree*, Node*, float duration, float from, float to,
                           ZintraErrorInfo&);

// Wraps either of the two number runners, which share the RunNumber signature. The three names are
// plain strings in the order duration, start, end, and a swapped pair would still compile.
static auto runNumber(RunNumber run, ZubBehaviacTree* tree, const std::string& seconds,
                      const std::string& from, const std::string& to) {
    return [=](Node& node) {
        // The values are read once, when the node has been found. With 2, 0 and 100 the runner is
        // asked to go from 0 to 100 in a duration of 2; later changes to the variables don't reach
        // it.
        const float duration = tree->getLocalTreeFloat(seconds);
        const float first = tree->getLocalTreeFloat(from), last = tree->getLocalTreeFloat(to);
        ZintraErrorInfo none;
        // The manager argument is null, so the runner has only the tree and the node to work with.
        // What it writes to `none` isn't read.
        run(nullptr, tree, &node, duration, first, last, none);
    };
}

// Uses the manager's own showNode, while the three steps that follow find the node and apply
// show() to it.
void ZubBehaviacTree::showNode(const std::string& block, const std::string& key) {
    serve(block, &Manager::showNode, key);
}

// The arguments after the finder are the finder's own, in its order: path, then key. `change` has
// to add the error object that getSubzubNodeByKey takes last.
void ZubBehaviacTree::showZubNode(const std::string& block, const std::string& path, const std::string& key) {
    change(block, show(true), &Manager::getSubzubNodeByKey, path, key);
}

void ZubBehaviacTree::hiddenNode(const std::string& block, const std::string& key) {
    change(block, show(false), &Manager::getNodeByKey, key);
}

void ZubBehaviacTree::hiddenZubNode(const std::string& block, const std::string& path,
                                    const std::string& key) {
    change(block, show(false), &Manager::getSubzubNodeByKey, path, key);
}

// The root node is taken straight from the manager, without a key. If there is none, the step does
// nothing and reports no error.
void ZubBehaviacTree::showSelf(const std::string& block) {
    onTreeStepStart(block);
    if (manager_->getRootNode()) manager_->getRootNode()->setVisible(true);
}

void ZubBehaviacTree::hiddenSelf(const std::string& block) {
    onTreeStepStart(block);
    if (manager_->getRootNode()) manager_->getRootNode()->setVisible(false);
}

// The two names are passed on unread; placeAt reads the variables when it gets the node.
void ZubBehaviacTree::nodeSetPos(const std::string& block, const std::string& key,
                                 const std::string& xVariable, const std::string& yVariable) {
    change(block, placeAt(this, xVariable, yVariable), &Manager::getNodeByKey, key);
}

// Makes the same change as nodeSetPos. Only the finder differs, and the path it needs in addition
// comes before the key.
void ZubBehaviacTree::sceneNodeSetPos(const std::string& block, const std::string& path,
                                      const std::string& key, const std::string& xVariable,
                                      const std::string& yVariable) {
    change(block, placeAt(this, xVariable, yVariable), &Manager::getSubzubNodeByKey, path, key);
}

// Both axes are set at once, so a step that is to change only the width must still name a variable
// with the present height scale.
void ZubBehaviacTree::setNodeScale(const std::string& block, const std::string& key,
                                   const std::string& xVariable, const std::string& yVariable) {
    change(block, scaleTo(this, xVariable, yVariable), &Manager::getNodeByKey, key);
}

void ZubBehaviacTree::setSubzubNodeScale(const std::string& block, const std::string& path,
                                         const std::string& key, const std::string& xVariable,
                                         const std::string& yVariable) {
    change(block, scaleTo(this, xVariable, yVariable), &Manager::getSubzubNodeByKey, path, key);
}

// `degrees` replaces the node's rotation and isn't added to it: 90 followed by 45 leaves the node
// at 45.
void ZubBehaviacTree::setNodeRotation(const std::string& block, const std::string& key, float degrees) {
    change(block, turnTo(degrees), &Manager::getNodeByKey, key);
}

void ZubBehaviacTree::setSubzubNodeRotation(const std::string& block, const std::string& path,
                                            const std::string& key, float degrees) {
    change(block, turnTo(degrees), &Manager::getSubzubNodeByKey, path, key);
}

// Needs getControlByKey, because enable() works on a Control and a plain Node has too little to
// offer it.
void ZubBehaviacTree::setButtonEnable(const std::string& block, const std::string& key, bool enabled) {
    change(block, enable(enabled), &Manager::getControlByKey, key);
}

void ZubBehaviacTree::setSubzubButtonEnable(const std::string& block, const std::string& path,
                                            const std::string& key, bool enabled) {
    change(block, enable(enabled), &Manager::getSubzubControlByKey, path, key);
}

// The skin's name is used as written in the step; it isn't looked up among the tree's variables.
void ZubBehaviacTree::setSpineSkeletonSkin(const std::string& block, const std::string& key,
                                           const std::string& skin) {
    change(block, dress(skin), &Manager::getSpineByKey, key);
}

void ZubBehaviacTree::setSubZubSpineSkeletonSkin(const std::string& block, const std::string& path,
                                                 const std::string& key, const std::string& skin) {
    change(block, dress(skin), &Manager::getSubzubSpineByKey, path, key);
}

// The finder for Spine 4 is the only difference from setSpineSkeletonSkin. One dress() serves both
// because each finder's result can be used as a SkeletonNode.
void ZubBehaviacTree::setSpine4SkeletonSkin(const std::string& block, const std::string& key,
                                            const std::string& skin) {
    change(block, dress(skin), &Manager::getSpine4ByKey, key);
}

void ZubBehaviacTree::setSubZubSpine4SkeletonSkin(const std::string& block, const std::string& path,
                                                  const std::string& key, const std::string& skin) {
    change(block, dress(skin), &Manager::getSubzubSpine4ByKey, path, key);
}

// With `loop` false the animation plays through once. Calling the step again starts it anew, since
// setAnimation replaces the track's current entry even if the name is the same.
void ZubBehaviacTree::setSpineSkelFrame(const std::string& block, const std::string& key,
                                        const std::string& animation, bool loop) {
    change(block, animate(animation, loop), &Manager::getSpineByKey, key);
}

void ZubBehaviacTree::setSubZubSpineSkelFrame(const std::string& block, const std::string& path,
                                              const std::string& key, const std::string& animation,
                                              bool loop) {
    change(block, animate(animation, loop), &Manager::getSubzubSpineByKey, path, key);
}

// Shares animate() with the step for the other skeletons, so a change to the track number there
// affects all four animation steps.
void ZubBehaviacTree::setSpine4SkelFrame(const std::string& block, const std::string& key,
                                         const std::string& animation, bool loop) {
    change(block, animate(animation, loop), &Manager::getSpine4ByKey, key);
}

void ZubBehaviacTree::setSubZubSpine4SkelFrame(const std::string& block, const std::string& path,
                                               const std::string& key, const std::string& animation,
                                               bool loop) {
    change(block, animate(animation, loop), &Manager::getSubzubSpine4ByKey, path, key);
}

// All three numbers come from variables, even the duration. They are read by runNumber once the
// label has been found, not when this step is called.
void ZubBehaviacTree::labelNumberIncrease(const std::string& block, const std::string& key,
                                          const std::string& secondsVariable, const std::string& fromVariable,
                                          const std::string& toVariable) {
    change(block,
           runNumber(LBNumberIncreaseZintraManager::LBNumberIncreaseAsyn, this, secondsVariable, fromVariable,
                     toVariable),
           &Manager::getNodeByKey, key);
}

void ZubBehaviacTree::sceneLabelNumberIncrease(const std::string& block, const std::string& path,
                                               const std::string& key, const std::string& secondsVariable,
                                               const std::string& fromVariable,
                                               const std::string& toVariable) {
    // The runner is given as a plain function pointer, so it has to keep exactly the parameters of
    // RunNumber.
    change(block,
           runNumber(LBNumberIncreaseZintraManager::LBNumberIncreaseAsyn, this, secondsVariable, fromVariable,
                     toVariable),
           &Manager::getSubzubNodeByKey, path, key);
}

// Differs from labelNumberIncrease only in the runner, so the rules about late reading and the
// order of names hold here too.
void ZubBehaviacTree::progressBarUpdate(const std::string& block, const std::string& key,
                                        const std::string& secondsVariable, const std::string& fromVariable,
                                        const std::string& toVariable) {
    change(block,
           runNumber(ProgressFromToZintraManager::ProgressFromToAsyn, this, secondsVariable, fromVariable,
                     toVariable),
           &Manager::getNodeByKey, key);
}

void ZubBehaviacTree::sceneProgressBarUpdate(const std::string& block, const std::string& path,
                                             const std::string& key, const std::string& secondsVariable,
                                             const std::string& fromVariable, const std::string& toVariable) {
    // The path goes only to the finder. The runner gets the node that was found and learns nothing
    // of the nested file.
    change(block,
           runNumber(ProgressFromToZintraManager::ProgressFromToAsyn, this, secondsVariable, fromVariable,
                     toVariable),
           &Manager::getSubzubNodeByKey, path, key);
}

// ---- Changes that the manager of the scene file makes

void ZubBehaviacTree::setLabelTitle(const std::string& block, const std::string& key,
                                    const std::string& text) {
    // `text` is the title itself, not the name of a variable, so it can go to the manager
    // unchanged.
    serve(block, &Manager::setLabelTitle, key, text);
}

void ZubBehaviacTree::setSceneLabelTitle(const std::string& block, const std::string& path,
                                         const std::string& key, const std::string& text) {
    // All three arguments are strings, so only their order (path, key, text) tells the manager
    // which is which.
    serve(block, &Manager::setSubzubLabelTitle, path, key, text);
}

// Sets a fixed percentage in one go; progressBarUpdate is the step that takes its numbers from
// variables and moves between them.
void ZubBehaviacTree::zubProgressBar(const std::string& block, const std::string& key, float percentage) {
    serve(block, &Manager::zubProgressBar, key, percentage);
}

void ZubBehaviacTree::sceneProgressBar(const std::string& block, const std::string& path,
                                       const std::string& key, float percentage) {
    serve(block, &Manager::subzubProgressBar, path, key, percentage);
}

void ZubBehaviacTree::setSpriteImage(const std::string& block, const std::string& key,
                                     const std::string& fileVariable) {
    // The step is started before the variable is read. If the value were an argument of `serve`,
    // C++ would have to read it before `serve` could do anything.
    onTreeStepStart(block);
    ask(block, &Manager::setSpriteImage, key, getLocalTreeString(fileVariable));
}

void ZubBehaviacTree::setSubzubSpriteImage(const std::string& block, const std::string& path,
                                           const std::string& key, const std::string& fileVariable) {
    // Here, too, the start comes first. `fileVariable` names the variable whose text is passed to
    // the manager as the last argument.
    onTreeStepStart(block);
    ask(block, &Manager::setSubzubSpriteImage, path, key, getLocalTreeString(fileVariable));
}

void ZubBehaviacTree::setSpritePlist(const std::string& block, const std::string& key,
                                     const std::string& sheetVariable, const std::string& frameVariable) {
    onTreeStepStart(block);
    // Separate declarations read the sheet before the frame. Inside the argument list of one call,
    // C++ would leave that order open.
    const std::string sheet = getLocalTreeString(sheetVariable), frame = getLocalTreeString(frameVariable);
    ask(block, &Manager::setSpritePlist, key, sheet, frame);
}

void ZubBehaviacTree::setSubzubSpritePlist(const std::string& block, const std::string& path,
                                           const std::string& key, const std::string& sheetVariable,
                                           const std::string& frameVariable) {
    onTreeStepStart(block);
    // These are the values of the variables, while `path` and `key` go to the manager as written
    // in the step.
    const std::string sheet = getLocalTreeString(sheetVariable), frame = getLocalTreeString(frameVariable);
    ask(block, &Manager::setSubzubSpritePlist, path, key, sheet, frame);
}

void ZubBehaviacTree::playWiseSound(const std::string& block, const std::string& eventVariable,
                                    const std::string& bankVariable) {
    onTreeStepStart(block);
    // Both names are looked up in the tree's variables first, so the manager receives the event
    // and the bank themselves.
    const std::string event = getLocalTreeString(eventVariable), bank = getLocalTreeString(bankVariable);
    ask(block, &Manager::playWiseSound, event, bank);
}

// ---- What trees can ask about nodes

bool ZubBehaviacTree::isHiddenNode(const std::string& key) {
    // A question has no block, so `ask` gets an empty text in its place. A node that isn't found
    // counts as not hidden: false means either visible or missing.
    const Node* const node = ask("", &Manager::getNodeByKey, key);
    return node && !node->isVisible();
}

// Follows the same rule as isHiddenNode: an unknown path or key gives false, so a tree can't use
// this to test whether the node exists.
bool ZubBehaviacTree::isHiddenZubNode(const std::string& path, const std::string& key) {
    const Node* const node = ask("", &Manager::getSubzubNodeByKey, path, key);
    return node && !node->isVisible();
}

// Turns a missing node into a default Vec2, so that the four questions below need no null check of
// their own.
static Vec2 placeOf(const Node* node) {
    return node ? node->getPosition() : Vec2();
}

// Each coordinate is a question of its own with its own search, so asking for x and y finds the
// node twice.
float ZubBehaviacTree::nodeGetPosX(const std::string& key) {
    return placeOf(ask("", &Manager::getNodeByKey, key)).x;
}

float ZubBehaviacTree::nodeGetPosY(const std::string& key) {
    return placeOf(ask("", &Manager::getNodeByKey, key)).y;
}

// A missing nested node is handled by placeOf, so the caller can't tell it from a node at the
// default position.
float ZubBehaviacTree::sceneNodeGetPosX(const std::string& path, const std::string& key) {
    return placeOf(ask("", &Manager::getSubzubNodeByKey, path, key)).x;
}

float ZubBehaviacTree::sceneNodeGetPosY(const std::string& path, const std::string& key) {
    return placeOf(ask("", &Manager::getSubzubNodeByKey, path, key)).y;
}

// The manager works out the global position, so it also decides the answer for a missing node;
// placeOf isn't involved.
float ZubBehaviacTree::nodeGetGlobalPosX(const std::string& key) {
    return ask("", &Manager::getNodeGlobalPostionX, key);
}

float ZubBehaviacTree::nodeGetGlobalPosY(const std::string& key) {
    return ask("", &Manager::getNodeGlobalPostionY, key);
}

// As with the other nested questions, the path comes before the key.
float ZubBehaviacTree::sceneNodeGetGlobalPosX(const std::string& path, const std::string& key) {
    return ask("", &Manager::getSubzubNodeGlobalPostionX, path, key);
}

float ZubBehaviacTree::sceneNodeGetGlobalPosY(const std::string& path, const std::string& key) {
    return ask("", &Manager::getSubzubNodeGlobalPostionY, path, key);
}

// ---- Timelines

void ZubBehaviacTree::playTimeLine(const std::string& block, const std::string& id) {
    // The id is passed on as text. The steps that wait or call back convert it in this file with
    // readTimelineId.
    serve(block, &Manager::playTimeLine, id);
}

void ZubBehaviacTree::playSubzubTimeLine(const std::string& block, const std::string& path,
                                         const std::string& id) {
    serve(block, &Manager::playSubzubTimeLine, path, id);
}

// Takes no id, so the tree can't choose which timeline stops. The error object is there only
// because the call requires one.
void ZubBehaviacTree::stopTimeLine(const std::string& block) {
    onTreeStepStart(block);
    ZintraErrorInfo none;
    manager_->stopTimeLine(none);
}

void ZubBehaviacTree::stopSubzubTimeLine(const std::string& block, const std::string& path) {
    onTreeStepStart(block);
    // As the name says, this error is not passed to processError: a failed stop leaves no report
    // from this step.
    ZintraErrorInfo unreported;
    manager_->stopSubzubTimeLine(path, unreported);
}

// Only the choice of the player differs between this step and the nested one; waitForTimeLine does
// the rest.
void ZubBehaviacTree::playTimeLineWait(const std::string& block, const std::string& id) {
    waitForTimeLine(block, id, manager_->getZUBAnimationManager());
}

void ZubBehaviacTree::playSubzubTimeLineWait(const std::string& block, const std::string& path,
                                             const std::string& id) {
    // This lookup takes no error object, so an unknown path can't be reported from here.
    waitForTimeLine(block, id, manager_->getSubZUBAnimationManager(path));
}

void ZubBehaviacTree::waitForTimeLine(const std::string& block, const std::string& id,
                                      ZUBAnimationManager* player) {
    startWaiting(block);
    ZintraErrorInfo none;
    // readTimelineId accepts a null player: "3" still gives 3, while a name such as "intro" gives
    // -1. The waiter gets the same player in which the name was looked up, so that id and player
    // belong together.
    runWaiter(PlayTimelineWaiter::create(manager_, this, readTimelineId(id, player), player), none);
}

// The tree goes on at once. `callback` is handed to the waiter, which takes the place of a waiting
// tree.
void ZubBehaviacTree::playTimeLineWithCallBack(const std::string& block, const std::string& id,
                                               const std::string& callback) {
    followTimeLine(block, id, callback, manager_->getZUBAnimationManager());
}

void ZubBehaviacTree::playSubzubTimeLineWithCallBack(const std::string& block, const std::string& path,
                                                     const std::string& id, const std::string& callback) {
    followTimeLine(block, id, callback, manager_->getSubZUBAnimationManager(path));
}

// In contrast to waitForTimeLine, this opens no wait and doesn't use runWaiter. The waiter is
// given the manager and the callback but not this tree.
void ZubBehaviacTree::followTimeLine(const std::string& block, const std::string& id,
                                     const std::string& callback, ZUBAnimationManager* player) {
    onTreeStepStart(block);
    ZintraErrorInfo none;
    auto* const waiter =
        PlayTimeLineAsyncWaiter::create(manager_, callback, readTimelineId(id, player), player);
    // The waiter is put into the container before it runs, so it is already held there if it ends
    // during run().
    waiter->addToContainer();
    waiter->run(none);
}

// ---- Recorded movements

void ZubBehaviacTree::nodeSetAnimAction(const std::string& block, const std::string& key,
                                        const std::string& file, const std::string& startXVariable,
                                        const std::string& startYVariable, const std::string& endXVariable,
                                        const std::string& endYVariable) {
    // First of three ways to play a movement file: this one starts it and goes on, the next one
    // waits, and the last one names a callback.
    onTreeStepStart(block);
    // Both points are read when the step starts. With variables of 0, 0, 300 and 120 the movement
    // gets (0, 0) and (300, 120), whatever the variables become later.
    const Vec2 start = getPoint(startXVariable, startYVariable), end = getPoint(endXVariable, endYVariable);
    ask(block, &Manager::nodeSetAnimAction, key, file, start, end);
}

void ZubBehaviacTree::nodeSetAnimWaitAction(const std::string& block, const std::string& key,
                                            const std::string& file, const std::string& startXVariable,
                                            const std::string& startYVariable,
                                            const std::string& endXVariable,
                                            const std::string& endYVariable) {
    // The wait is opened before the node is searched for and the movement begins.
    startWaiting(block);
    const Vec2 start = getPoint(startXVariable, startYVariable), end = getPoint(endXVariable, endYVariable);
    ZintraErrorInfo error;
    // The search and the runner share one error object. If the node is missing, the movement isn't
    // started and processError gets the error of the search.
    if (Node* const node = manager_->getNodeByKey(key, error)) {
        // The braces fill the runner's data by position. Start and end have the same type, so
        // swapping them would compile and reverse the movement.
        AnimationRunner<AnimFileRun>::sync(manager_, this, {node, file, start, end}, error);
    }
    processError(block, error);
}

void ZubBehaviacTree::nodeSetAnimActionWithCallBack(const std::string& block, const std::string& key,
                                                    const std::string& file, const std::string& callback,
                                                    const std::string& startXVariable,
                                                    const std::string& startYVariable,
                                                    const std::string& endXVariable,
                                                    const std::string& endYVariable) {
    // Starts the step without a wait, since the callback, not this tree, is to follow the
    // movement.
    onTreeStepStart(block);
    const Vec2 start = getPoint(startXVariable, startYVariable), end = getPoint(endXVariable, endYVariable);
    ZintraErrorInfo error;
    if (Node* const node = manager_->getNodeByKey(key, error)) {
        // Gets the callback where the waiting variant gets the tree; node, file and points are
        // passed in the same order.
        AnimationRunner<AnimFileRun>::asynWithCallback(manager_, callback, {node, file, start, end}, error);
    }
    // Stands outside the `if`, so that a failed search is reported as well as a failed start.
    processError(block, error);
}

// Takes names, not numbers. The braces guarantee that x is read before y, which the arguments of a
// function call would not.
Vec2 ZubBehaviacTree::getPoint(const std::string& xVariable, const std::string& yVariable) {
    return Vec2{getLocalTreeFloat(xVariable), getLocalTreeFloat(yVariable)};
}

}  // namespace zub
