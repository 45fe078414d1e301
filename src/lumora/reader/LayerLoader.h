#pragma once
// The base of every loader that makes a screen: override `createNode`.

#include "lumora/reader/NodeLoader.h"

namespace lumora {

class LayerLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
};

}  // namespace lumora
