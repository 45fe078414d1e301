#include "lumora/zintra/ZubBehaviacTree.h"

#include "lumora/zintra/ZintraZubManager.h"

namespace zub {

ZubBehaviacTree* ZubBehaviacTree::create(lumora::ZintraZubManager* manager, const std::string& path,
                                         const std::string& runName, const BoolParams& bools,
                                         const StringParams& strings) {
    if (!TreeType<ZubBehaviacTree>::vocabulary()) TreeType<ZubBehaviacTree>::declare("zub::ZubBehaviacTree");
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

}  // namespace zub
