#pragma once
// The icon of a house ad. Add its sprite sheet to `SpriteFrameCache` first.

#include "KestroAd/layer/HouseAdScene.h"

class KestroIconLayer : public HouseAdScene<engine::Node> {
public:
    static KestroIconLayer* Layer(const std::string& file);  // reads an icon; null when that fails

    // Adds the icon to the parent and gives it the parent's width. What lies outside the parent is cut off.
    void toParentLayer(engine::Node* parent);

    void onEnter() override;
};

using KestroIconLayerLoader = HouseAdLoader<KestroIconLayer>;
