#pragma once
// Node loaders by the class names of scene files.

#include <map>
#include <string>

#include "engine/base/Ref.h"
#include "lumora/reader/NodeLoader.h"

namespace lumora {

class NodeLoaderLibrary : public engine::Ref {
public:
    static NodeLoaderLibrary* create() { return engine::createObject<NodeLoaderLibrary>(); }  // empty
    static NodeLoaderLibrary* newDefaultNodeLoaderLibrary();
    bool init() { return true; }

    // A default library that all may share.
    static NodeLoaderLibrary* getInstance();
    static void destroyInstance();

    void registerDefaultNodeLoaders();

    // The first loader of a name stays.
    void registerNodeLoader(const std::string& className, NodeLoader* loader);
    void unregisterNodeLoader(const std::string& className);
    void purge() { loaders_.clear(); }
    NodeLoader* getNodeLoader(const std::string& className) const;  // or null
    const std::map<std::string, engine::RefPtr<NodeLoader>>& getNodeLoaders() const { return loaders_; }

private:
    std::map<std::string, engine::RefPtr<NodeLoader>> loaders_;
};

}  // namespace lumora
