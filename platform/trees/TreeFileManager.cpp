#include "trees/TreeFileManager.h"

#include <vector>

// In order of construction. Never destroyed: managers may be static objects.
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
