/*
 * Keeps layers in step with one shared safe area. A layer enters the manager's list in its
 * constructor and leaves it in its destructor, init() fetches the current area, and
 * updateSafeAreaRect() passes later changes on.
 */
#include "engine_ext/EditorZubSafeAreaLayer.h"

#include <algorithm>

EditorZubSafeAreaLayer::EditorZubSafeAreaLayer() {
    EditorZubSafeAreaManager::getInstance()->addZubSafeAreaLayer(this);
}

EditorZubSafeAreaLayer::~EditorZubSafeAreaLayer() {
    EditorZubSafeAreaManager::getInstance()->removeZubSafeAreaLayer(this);
}

bool EditorZubSafeAreaLayer::init() {
    updateSafeArea(EditorZubSafeAreaManager::getInstance()->getSafeAreaRect());
    return true;
}

// The manager is never destroyed, because layers may still need it while the process ends.
EditorZubSafeAreaManager* EditorZubSafeAreaManager::getInstance() {
    static auto* const instance = new EditorZubSafeAreaManager;
    return instance;
}

void EditorZubSafeAreaManager::updateSafeAreaRect(engine::Rect area) {
    safeArea_ = area;
    // The loop walks the list itself, so no layer may be made or destroyed inside
    // updateSafeArea().
    for (EditorZubSafeAreaLayer* const layer : layers_) layer->updateSafeArea(area);
}

void EditorZubSafeAreaManager::addZubSafeAreaLayer(EditorZubSafeAreaLayer* layer) {
    if (layer && std::find(layers_.begin(), layers_.end(), layer) == layers_.end()) layers_.push_back(layer);
}
