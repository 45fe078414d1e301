#include "lumora/zintra/ZintraZubManager.h"

#include "lumora/timelines/ZUBAnimationManager.h"

namespace lumora {

ZintraZubManager::ZintraZubManager() = default;
ZintraZubManager::~ZintraZubManager() = default;

void ZintraZubManager::setZUBAnimationManager(ZUBAnimationManager* manager) {
    animationManager_ = manager;
}

void ZintraZubManager::onAssignZUBZintraZubManagerZintraName(const std::string& /*name*/,
                                                             const std::string& key, engine::Node* node) {
    nodes_[key] = node;
}

void ZintraZubManager::onAssignZUBZintraZubManagerZintraPath(const std::string& path,
                                                             ZintraZubManager* manager) {
    subManagers_.insert(path, manager);
}

// From now on the files below are nodes like any other.
void ZintraZubManager::parseTreeMapAndStartUpdate() {
    for (const auto& [path, manager] : subManagers_) nodes_[path] = manager->getRootNode();
}

engine::Node* ZintraZubManager::getNode(const std::string& key) const {
    const auto found = nodes_.find(key);
    return found == nodes_.end() ? nullptr : found->second;
}

}  // namespace lumora
