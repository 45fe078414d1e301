#pragma once

#include "engine/scene/Layer.h"

namespace engine {

// A layer that swallows every touch that begins while the layer and all nodes above it in the tree are
// visible.
class TouchBlockLayer : public Layer {
public:
    static TouchBlockLayer* create() { return createObject<TouchBlockLayer>(); }
    bool init() override;
};

}  // namespace engine
