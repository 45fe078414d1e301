#pragma once
// Loaders of nodes that can be pressed: menu items and controls.

#include "lumora/reader/NodeLoader.h"

namespace lumora {

class MenuItemImageLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

// Sets the properties that all controls have. The base class of ControlButtonLoader and ZUBNodeButtonLoader.
class ControlLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override = 0;
    const PropertyTable& getProperties() const override;
};

class ControlButtonLoader : public ControlLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class ZUBNodeButtonLoader : public ControlLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

}  // namespace lumora
