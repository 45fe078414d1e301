#pragma once
// Safe areas of screens that a desktop editor only imagines.

#include <vector>

#include "engine_ext/ZubSafeAreaLayer.h"

// Follows the manager's area as long as it lives.
class EditorZubSafeAreaLayer : public ZubSafeAreaLayer {
public:
    static EditorZubSafeAreaLayer* create() { return engine::createObject<EditorZubSafeAreaLayer>(); }
    EditorZubSafeAreaLayer();
    ~EditorZubSafeAreaLayer() override;
    bool init() override;

    using ZubSafeAreaLayer::updateSafeArea;
};

class EditorZubSafeAreaManager {
public:
    static EditorZubSafeAreaManager* getInstance();

    engine::Rect getSafeAreaRect() const { return safeArea_; }
    void updateSafeAreaRect(engine::Rect area);

    // Layers do this themselves. They are not retained.
    void addZubSafeAreaLayer(EditorZubSafeAreaLayer* layer);
    void removeZubSafeAreaLayer(EditorZubSafeAreaLayer* layer) { std::erase(layers_, layer); }

private:
    EditorZubSafeAreaManager() = default;

    engine::Rect safeArea_;
    std::vector<EditorZubSafeAreaLayer*> layers_;  // each once
};
