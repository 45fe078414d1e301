/*
 * Sizes a scene to the window, with scaling and turning about its centre.
 */
#include "engine/scene/Scene.h"

#include "engine/scene/Director.h"

namespace engine {

bool Scene::init() {
    setContentSize(Director::getInstance()->getWindowSize());
    setAnchorPoint({0.5f, 0.5f});
    setIgnoreAnchorPointForPosition(true);
    return true;
}

}  // namespace engine
