#include "trees/TreeFileManager.h"

#include <vector>

// Returns all managers, in the order in which they were made. The list is never destroyed, because managers
// may be static objects.
static std::vector<TreeFileManager*>& managers() {
    static auto& list = *new std::vector<TreeFileManager*>;
    return list;
}

TreeFileManager::TreeFileManager() {
    managers().push_back(this);
}

TreeFileManager::~TreeFileManager() {
    std::erase(managers(), this);
}

TreeFileManager* TreeFileManager::getInstance() {
    return managers().empty() ? nullptr : managers().back();
}
