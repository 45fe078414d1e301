#include "lumora/zintra/ZintraZubManager.h"

#include "engine/drawing/LogOnce.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"
#include "lumora/timelines/ZUBAnimationManager.h"
#include "lumora/zintra/BTManger.h"

using namespace engine;

namespace lumora {

namespace {

constexpr const char* updateKey = "__qvt_zintraSceneManger__sys";
constexpr float updateInterval = 0.016f;
constexpr const char* messageEvent = "__qvt_zintraZubManager__event__sys";
constexpr const char* treeFolder = "Zintra_BT/";
constexpr const char* treeEnding = ".xml";

}  // namespace

ZintraZubManager::ZintraZubManager() : made_(FileUtils::getInstance()->getMoment()) {}

ZintraZubManager::~ZintraZubManager() {
    if (root_) Director::getInstance()->getScheduler()->unschedule(updateKey, root_.get());
    Director::getInstance()->getEventDispatcher()->removeListener(messageListener_);
}

// ---- Functions that the scene reader calls

void ZintraZubManager::setZUBAnimationManager(ZUBAnimationManager* manager) {
    animationManager_ = manager;
}

void ZintraZubManager::onAssignZUBZintraZubManagerZintraName(const std::string& /*name*/,
                                                             const std::string& key, Node* node) {
    onResolveZUBControlZintra(key, node);
    nodes_[key] = node;
}

void ZintraZubManager::onResolveZUBControlZintra(const std::string& key, Node* node) {
    auto* const control = dynamic_cast<Control*>(node);
    if (!control) return;
    buttonKeys_[control] = key;
    control->addTarget(this, &ZintraZubManager::onButtonClick, Control::TouchUpInside);
}

void ZintraZubManager::onAssignZUBZintraZubManagerZintraPath(const std::string& path,
                                                             ZintraZubManager* manager) {
    subManagers_.insert(path, manager);
}

void ZintraZubManager::parseTreeMapAndStartUpdate() {
    // The root of a nested file can be found like any other node, with the path of the file as its key.
    for (const auto& [path, manager] : subManagers_) nodes_[path] = manager->getRootNode();

    Director::getInstance()->getScheduler()->schedule([this](float seconds) { update(seconds); }, root_.get(),
                                                      updateInterval, !root_->isRunning(), updateKey);
    messageListener_ = CustomListener::create(messageEvent, [this](CustomEvent* event) {
        runBehaviacWhitMsg(*static_cast<const ValueMap*>(event->getUserData()));
    });
    Director::getInstance()->getEventDispatcher()->addListener(messageListener_, root_);
}

// ---- How trees call the game's own code

void ZintraZubManager::setNotifyDevelopmentDelegate4AllChildren(NotifyDevelopmentDelegate* delegate) {
    setNotifyDevelopmentDelegate(delegate);
    for (const auto& [path, manager] : subManagers_)
        manager->setNotifyDevelopmentDelegate4AllChildren(delegate);
}

// ---- What starts trees: calls, buttons and messages

const std::string* ZintraZubManager::findTree(const std::string& table, const std::string& trigger) const {
    const auto found = treeTables.find(table);
    if (found == treeTables.end()) return nullptr;
    const auto tree = found->second.find(trigger);
    return tree == found->second.end() ? nullptr : &tree->second;
}

std::string ZintraZubManager::runBehaviacWhitFunName(const std::string& function, const BoolParams& bools,
                                                     const StringParams& strings) {
    if (const std::string* tree = findTree("func", function)) return runBehaviacTree(*tree, bools, strings);
    logOnce("Scene " + animationManager_->getZUBFileName() + " has no function " + function);
    return {};
}

void ZintraZubManager::runBehaviacWhitButtonClick(const std::string& key) {
    if (const std::string* tree = findTree("btn", key)) runBehaviacTree(*tree, {}, {});
}

void ZintraZubManager::runBehaviacWhitMsg(const ValueMap& message) {
    const std::string* const tree = findTree("msg", valueAt(message, "messageKey").asString());
    if (tree) runBehaviacTree(*tree, {}, {{"消息参数", valueAt(message, "messageValue").asString()}});
}

void ZintraZubManager::messageSend(const std::string& key, const std::string& value) {
    ValueMap message{{"messageKey", Value(key)}, {"messageValue", Value(value)}};
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(messageEvent, &message);
}

// Runs the tree of the button that was clicked. Also tells the managers of the files that contain this file,
// because this button may start trees there, too.
void ZintraZubManager::onButtonClick(Ref* sender, Control::EventType /*event*/) {
    const auto found = buttonKeys_.find(sender);
    if (found == buttonKeys_.end()) return;
    const RefPtr<ZintraZubManager> kept(this);
    const std::string key = found->second;
    runBehaviacWhitButtonClick(key);
    for (const auto& [path, manager] : std::vector(rootManagers)) {
        if (manager) manager->onClickSubZubButton(path, key);
    }
}

void ZintraZubManager::onClickSubZubButton(const std::string& path, const std::string& key) {
    runBehaviacWhitButtonClick(path + "::" + key);
}

// ---- Runs of trees. A tree may close its own screen, which releases this manager. `kept` keeps the manager
// alive until the function returns.

std::string ZintraZubManager::runBehaviacTree(const std::string& tree, const BoolParams& bools,
                                              const StringParams& strings) {
    const RefPtr<ZintraZubManager> kept(this);
    zub::ZubBehaviacTree* const run = createBehaviacTree(tree, bools, strings);
    if (!run) return {};
    const std::string runName = run->getRunName();
    run->runBehaviacTree();
    return runName;
}

// Returns the path of a tree's file. A hot update may bring new tree files while a scene is open; the scene
// goes on with the files from the time when it was loaded.
std::string ZintraZubManager::findTreeFile(const std::string& tree) const {
    for (const std::string& name : {tree, treeFolder + tree}) {
        std::string path = FileUtils::getInstance()->fullPath(name + treeEnding, made_);
        if (path.ends_with(treeEnding)) path.resize(path.rfind(treeEnding));
        if (!path.empty()) return path;
    }
    return treeFolder + tree;
}

zub::ZubBehaviacTree* ZintraZubManager::createBehaviacTree(const std::string& tree, const BoolParams& bools,
                                                           const StringParams& strings) {
    if (!zub::ZubBehaviacTree::mayStart(tree)) return nullptr;
    BTManger::getInstance();  // the first call sets up how trees read their files
    const std::string runName = tree + "::" + std::to_string(getTreeIndex());
    const std::string path = findTreeFile(tree);
    TreePointer run(TreeAgent::create<zub::ZubBehaviacTree>());
    if (!run->load(path)) return nullptr;
    run->setCurrent(path);
    run->setUp(this, runName, observer_, bools, strings);
    zub::ZubBehaviacTree* const created = run.get();
    addBehaviacTree(std::move(run), runName);
    return created;
}

void ZintraZubManager::update(float /*seconds*/) {
    const RefPtr<ZintraZubManager> kept(this);
    for (const auto& [name, run] : runs_) run->update();
    runs_.merge(newRuns_);
    for (const std::string& name : std::exchange(endedRuns_, {})) removeBehaviacTree(name);
}

void ZintraZubManager::updateTreeWithName(const std::string& runName) {
    const auto found = runs_.find(runName);
    if (found != runs_.end()) found->second->updateBySubTree();
}

void ZintraZubManager::removeBehaviacTree(const std::string& runName) {
    runs_.erase(runName);
}

}  // namespace lumora
