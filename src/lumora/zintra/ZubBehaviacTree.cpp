#include "lumora/zintra/ZubBehaviacTree.h"

#include <cstdlib>

#include "lumora/timelines/ZUBAnimationManager.h"
#include "lumora/zintra/ZintraZubManager.h"

namespace zub {

void ZubBehaviacTree::declare() {
    auto& type = TreeType<ZubBehaviacTree>::declare("zub::ZubBehaviacTree");
    type.method("showNode", &ZubBehaviacTree::showNode);
    type.method("hiddenNode", &ZubBehaviacTree::hiddenNode);
    type.method("playTimeLine", &ZubBehaviacTree::playTimeLine);
    type.method("notifyDevelopment", &ZubBehaviacTree::notifyDevelopment);
    type.method("storageTemporaryVariablesString", &ZubBehaviacTree::storageTemporaryVariablesString);
    type.method("getLocalTreeString", &ZubBehaviacTree::getLocalTreeString);
    type.method("getFunStringVar", &ZubBehaviacTree::getFunStringVar);
    type.method("stringEqual", &ZubBehaviacTree::stringEqual);
}

ZubBehaviacTree* ZubBehaviacTree::create(lumora::ZintraZubManager* manager, const std::string& path,
                                         const std::string& runName, const BoolParams& bools,
                                         const StringParams& strings) {
    if (!TreeType<ZubBehaviacTree>::vocabulary()) declare();
    ZubBehaviacTree* const tree = TreeAgent::create<ZubBehaviacTree>();
    if (!tree->load(path)) {
        destroy(tree);
        return nullptr;
    }
    tree->setCurrent(path);
    tree->manager_ = manager;
    tree->runName_ = runName;
    tree->funBoolParams = bools;
    tree->funStringParams = strings;
    return tree;
}

void ZubBehaviacTree::runBehaviacTree() {
    running_ = true;
    update();
}

void ZubBehaviacTree::update() {
    if (!running_ || tick() == TreeStatus::Running) return;
    running_ = false;
    manager_->onTreeRunEnd(runName_);
}

// ---- What trees can call

void ZubBehaviacTree::showNode(const std::string& /*block*/, const std::string& key) {
    if (engine::Node* const node = manager_->getNode(key)) node->setVisible(true);
}

void ZubBehaviacTree::hiddenNode(const std::string& /*block*/, const std::string& key) {
    if (engine::Node* const node = manager_->getNode(key)) node->setVisible(false);
}

void ZubBehaviacTree::playTimeLine(const std::string& /*block*/, const std::string& id) {
    manager_->getZUBAnimationManager()->runAnimationsForSequenceIdTweenDuration(std::atoi(id.c_str()), 0,
                                                                                nullptr, nullptr);
}

void ZubBehaviacTree::notifyDevelopment(const std::string& /*block*/, const std::string& keyVariable) {
    engine::RefPtr(lumora::NotifyDevelopmentWaiter::create(manager_, getLocalTreeString(keyVariable), "",
                                                           false, nullptr))
        ->run();
}

void ZubBehaviacTree::storageTemporaryVariablesString(const std::string& name, const std::string& value) {
    texts_[name] = value;
}

std::string ZubBehaviacTree::getLocalTreeString(const std::string& name) const {
    const auto found = texts_.find(name);
    return found == texts_.end() ? std::string() : found->second;
}

std::string ZubBehaviacTree::getFunStringVar(const std::string& name) const {
    const auto found = funStringParams.find(name);
    return found == funStringParams.end() ? std::string() : found->second;
}

bool ZubBehaviacTree::stringEqual(const std::string& variable, const std::string& other) const {
    return getLocalTreeString(variable) == getLocalTreeString(other);
}

}  // namespace zub
