#pragma once

#include <map>
#include <string>

#include "engine/base/Ref.h"
#include "lumora/reader/NodeLoader.h"

namespace lumora {

// Finds node loaders by the class names that scene files use.
class NodeLoaderLibrary : public engine::Ref {
public:
    // Makes a library without any loader.
    static NodeLoaderLibrary* create() { return engine::createObject<NodeLoaderLibrary>(); }
    static NodeLoaderLibrary* newDefaultNodeLoaderLibrary();

    // Returns a library with the default loaders, which all readers may share.
    static NodeLoaderLibrary* getInstance();
    static void destroyInstance();

    void registerDefaultNodeLoaders();

    // Sets the loader for a class name, unless the class name already has one.
    void registerNodeLoader(const std::string& className, NodeLoader* loader);
    void unregisterNodeLoader(const std::string& className);
    void purge() { loaders_.clear(); }
    NodeLoader* getNodeLoader(const std::string& className) const;  // the loader of a class, or null
    const std::map<std::string, engine::RefPtr<NodeLoader>>& getNodeLoaders() const { return loaders_; }

private:
    std::map<std::string, engine::RefPtr<NodeLoader>> loaders_;
};

}  // namespace lumora
