#pragma once
// The root of what is shown: a node of window size.

#include "engine/scene/Node.h"

namespace engine {

class Scene : public Node {
public:
    static Scene* create() { return createObject<Scene>(); }
    bool init() override;
};

}  // namespace engine
