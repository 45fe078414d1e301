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

using NodeLoaders = std::vector<std::pair<std::string, lumora::NodeLoader*>>;  // by class name

// Adds loaders to the library; the first loader of a name stays. Gives the library, which is never null.
lumora::NodeLoaderLibrary* registerNodeLoaderLibrary(const NodeLoaders& loaders = {});

// The root of the file, in no parent yet; null when it cannot be read. A name without any "." gets ".lumora".
// Nodes, buttons and callbacks of the file are bound to its root or to the owner, as the file says.
engine::Node* loadFromCCB(const std::string& file, engine::Ref* owner = nullptr);

// Null, and a word on standard output, when the root is something else: `safeLoadFromCCB<QCoreLayer*>(file)`.
template <class Pointer>
Pointer safeLoadFromCCB(const std::string& file, engine::Ref* owner = nullptr) {
    const auto root = dynamic_cast<Pointer>(loadFromCCB(file, owner));
    if (!root) std::printf("向下转换失败");
    return root;
}

}  // namespace qj::ccb

// A whole screen, finished with its data. Null when the file's root is no such layer.
QCoreLayer* createQcoreLayerFromCCb(const std::string& file, const json11::Json& data);
