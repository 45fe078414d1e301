#pragma once
// Loaders of layers. A screen's loader derives from the first and overrides `createNode`.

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

// Its layer places and sizes itself.
class ZubSafeAreaLayerLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

}  // namespace lumora
