#pragma once
// A running scene for tests, and frames of a given length.

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"

inline void runFrames(int count, float seconds = 0.1f) {
    for (int i = 0; i < count; ++i) engine::Director::getInstance()->runFrame(seconds);
}

// Replaces the scene by an empty one, which has entered when the call returns.
inline engine::Scene* newScene() {
    auto* scene = engine::Scene::create();
    engine::Director::getInstance()->replaceScene(scene);
    runFrames(1, 0);
    return scene;
}
