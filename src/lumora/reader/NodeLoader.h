#pragma once
// Creates the nodes of one class of scene files and sets their properties.

#include <string>

#include "engine/scene/Node.h"

namespace lumora {

class ZUBReader;

// Keeps nothing of a node: one loader serves all files that are read with its library.
class NodeLoader : public engine::Ref {
public:
    // Null leaves the node and all below it out.
    virtual engine::Node* createNode(engine::Node* parent, ZUBReader* reader);
};

}  // namespace lumora
