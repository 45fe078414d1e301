#pragma once
// Loaders of nodes that can be pressed: menu items and controls.

#include "engine/widgets/ControlButton.h"
#include "engine/widgets/MenuItemImage.h"
#include "engine_ext/ZUBNodeButton.h"
#include "lumora/reader/NodeLoader.h"

namespace lumora {

class MenuItemImageLoader : public LoaderOf<engine::MenuItemImage> {
public:
    const PropertyTable& getProperties() const override;
};

// Sets the properties that all controls have. The base class of ControlButtonLoader and ZUBNodeButtonLoader.
class ControlLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override = 0;
    const PropertyTable& getProperties() const override;
};

class ControlButtonLoader : public LoaderOf<engine::ControlButton, ControlLoader> {
public:
    const PropertyTable& getProperties() const override;
};

class ZUBNodeButtonLoader : public LoaderOf<ZUBNodeButton, ControlLoader> {
public:
    const PropertyTable& getProperties() const override;
};

}  // namespace lumora
