#pragma once

#include "engine/scene/Node.h"

namespace engine {

// The root node of everything that is shown. It has the size of the window.
class Scene : public Node {
public:
    static Scene* create() { return createObject<Scene>(); }
    bool init() override;
};

}  // namespace engine
