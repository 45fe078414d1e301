#pragma once
// The icon of a house ad. Its sprite sheet must have been added.

#include "KestroAd/layer/HouseAdScene.h"

class KestroIconLayer : public HouseAdScene<engine::Node> {
public:
    static KestroIconLayer* Layer(const std::string& file);  // null when it cannot be read

    void toParentLayer(engine::Node* parent);  // fills the width of the parent and shows nothing outside

    void onEnter() override;
};

using KestroIconLayerLoader = HouseAdLoader<KestroIconLayer>;
