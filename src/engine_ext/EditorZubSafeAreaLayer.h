#pragma once
// The safe area of an imagined phone screen, for scene editors on a desktop computer.

#include <vector>

#include "engine_ext/ZubSafeAreaLayer.h"

// Always covers the area that EditorZubSafeAreaManager names.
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

    // Makes a layer follow the safe area. Layers call this themselves when they are made. The manager does
    // not retain them.
    void addZubSafeAreaLayer(EditorZubSafeAreaLayer* layer);
    void removeZubSafeAreaLayer(EditorZubSafeAreaLayer* layer) { std::erase(layers_, layer); }

private:
    EditorZubSafeAreaManager() = default;

    engine::Rect safeArea_;
    std::vector<EditorZubSafeAreaLayer*> layers_;  // no layer is in the list twice
};
