/*
 * Keeps a set of listeners for each file name and calls them when that file is announced. Adding a
 * listener twice under one name has no further effect, and removing an absent one does nothing.
 */
#include "lumora/reader/ZUBBatchNodeManager.h"

namespace lumora {

ZUBBatchNodeManager* ZUBBatchNodeManager::getInstance() {
    static ZUBBatchNodeManager* const instance = new ZUBBatchNodeManager;
    return instance;
}

void ZUBBatchNodeManager::addListener(const std::string& fileName, ZUBBatchNodeListener* listener) {
    listeners_[fileName].insert(listener);
}

void ZUBBatchNodeManager::removeListener(const std::string& fileName, ZUBBatchNodeListener* listener) {
    listeners_[fileName].erase(listener);
}

void ZUBBatchNodeManager::removeListener(ZUBBatchNodeListener* listener) {
    for (auto& [name, listeners] : listeners_) listeners.erase(listener);
}

void ZUBBatchNodeManager::dispatchEvent(const std::string& fileName) {
    // This refers to the live set, while the loop runs over a copy, so listeners can come and go
    // during the calls. One added meanwhile is not called in this round.
    const auto& present = listeners_[fileName];
    for (ZUBBatchNodeListener* listener : std::set(present)) {
        // An earlier listener may have removed this one when it was called.
        if (present.contains(listener)) listener->onListener();
    }
}

}  // namespace lumora
