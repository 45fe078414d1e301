#pragma once
// Loaders of layers. The loader of a screen is a LoaderOf its class, with LayerLoader as the base.

#include "engine/scene/ColorLayer.h"
#include "engine/widgets/TouchBlockLayer.h"
#include "engine_ext/ZubSafeAreaLayer.h"
#include "lumora/reader/NodeLoader.h"

namespace lumora {

class LayerLoader : public LoaderOf<engine::Layer> {
public:
    const PropertyTable& getProperties() const override;
};

class MenuLoader : public LayerLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
};

class LayerColorLoader : public LoaderOf<engine::ColorLayer, LayerLoader> {
public:
    const PropertyTable& getProperties() const override;
};

class LayerGradientLoader : public LoaderOf<engine::GradientLayer, LayerLoader> {
public:
    const PropertyTable& getProperties() const override;
};

using BlockTouchLayerLoader = LoaderOf<engine::TouchBlockLayer, LayerLoader>;

// Loads a layer that always covers the safe area. Its position and size in the file are ignored.
class ZubSafeAreaLayerLoader : public LoaderOf<ZubSafeAreaLayer> {
public:
    const PropertyTable& getProperties() const override;
};

}  // namespace lumora
