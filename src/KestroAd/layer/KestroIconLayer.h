#pragma once

#include "KestroAd/layer/HouseAdScene.h"

// The icon of a house ad. Its sprite sheet must be in `SpriteFrameCache` before the icon is read.
class KestroIconLayer : public HouseAdScene<engine::Node> {
public:
    // Makes an icon from its scene file. Returns null when that fails.
    static KestroIconLayer* Layer(const std::string& file);

    // Puts the icon into the middle of the parent and scales it to the parent's width. What lies outside the
    // parent is cut off.
    void toParentLayer(engine::Node* parent);

    void onEnter() override;
};

using KestroIconLayerLoader = HouseAdLoader<KestroIconLayer>;
