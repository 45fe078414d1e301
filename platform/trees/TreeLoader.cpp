#include "trees/TreeLoader.h"

static TreeLoader* installed = nullptr;

TreeLoader::TreeLoader() {
    installed = this;
}

TreeLoader::~TreeLoader() {
    if (installed == this) installed = nullptr;
}

void TreeLoader::loadOnce() {
    if (!installed || installed->loaded_) return;
    installed->loaded_ = true;  // set before `load` is called, because `load` may make agents
    installed->loaded_ = installed->load();
}

void TreeLoader::unloadLoaded() {
    if (!installed || !installed->loaded_) return;
    installed->loaded_ = false;
    installed->unLoad();
}
