#pragma once
// Loaders of layers. The loader of a screen derives from LayerLoader and overrides `createNode`.

#include "lumora/reader/NodeLoader.h"

namespace lumora {

class LayerLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class MenuLoader : public LayerLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
};

class LayerColorLoader : public LayerLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class LayerGradientLoader : public LayerLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class BlockTouchLayerLoader : public LayerLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
};

// Loads a layer that always covers the safe area. Its position and size in the file are ignored.
class ZubSafeAreaLayerLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

}  // namespace lumora
