#pragma once
// Swallows every touch that begins while it and all its ancestors are visible.

#include "engine/scene/Layer.h"

namespace engine {

class TouchBlockLayer : public Layer {
public:
    static TouchBlockLayer* create() { return createObject<TouchBlockLayer>(); }
    bool init() override;
};

}  // namespace engine
