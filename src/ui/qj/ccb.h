#pragma once
// Loads scene files. All of the game's screens go through one library of node loaders.

#include <cstdio>
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/Node.h"
#include "json11/json11.hpp"

class QCoreLayer;

namespace lumora {
class NodeLoader;
class NodeLoaderLibrary;
}  // namespace lumora

namespace qj::ccb {

// The class name and the loader of each kind of node.
using NodeLoaders = std::vector<std::pair<std::string, lumora::NodeLoader*>>;

// Adds loaders to the library and returns the library, never null. A class name that already has a loader
// keeps it.
lumora::NodeLoaderLibrary* registerNodeLoaderLibrary(const NodeLoaders& loaders = {});

// Loads a scene file and returns its root, which has no parent yet; null when the file cannot be read. A name
// without any "." gets ".lumora". Nodes, buttons and callbacks of the file are bound to its root or to the
// owner, as the file says.
engine::Node* loadFromCCB(const std::string& file, engine::Ref* owner = nullptr);

// Loads a scene file and returns its root as an object of the given class, as in
// `safeLoadFromCCB<QCoreLayer*>(file)`. If the file cannot be read or its root has another class, prints a
// message and returns null.
template <class Pointer>
Pointer safeLoadFromCCB(const std::string& file, engine::Ref* owner = nullptr) {
    const auto root = dynamic_cast<Pointer>(loadFromCCB(file, owner));
    if (!root) std::printf("向下转换失败");
    return root;
}

}  // namespace qj::ccb

// Loads a screen from a scene file, gives it its data and lets it build its interface. Returns null when the
// file's root is no QCoreLayer.
QCoreLayer* createQcoreLayerFromCCb(const std::string& file, const json11::Json& data);
