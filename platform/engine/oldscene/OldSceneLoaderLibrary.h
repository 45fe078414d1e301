#pragma once

#include <string>

#include "engine/base/RefMap.h"
#include "engine/oldscene/OldSceneLoader.h"

namespace engine {

// Finds the loader for each class of nodes.
class OldSceneLoaderLibrary : public Ref {
public:
    // Returns a library with the loaders of the engine's own classes.
    static OldSceneLoaderLibrary* createDefault();

    // Sets the loader for a class of nodes, in place of an earlier one.
    void registerLoader(const std::string& className, OldSceneLoader* loader) {
        loaders_.insert(className, loader);
    }
    OldSceneLoader* getLoader(const std::string& className) const { return loaders_.at(className); }

private:
    RefMap<std::string, OldSceneLoader*> loaders_;
};

}  // namespace engine
