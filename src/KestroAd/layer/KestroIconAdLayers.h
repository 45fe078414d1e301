#pragma once
// Layers with icons of the company's other games. They are empty: no ad data is ever fetched.

#include "engine/scene/Layer.h"
#include "lumora/reader/LayerLoader.h"

// Let scene files name the classes "KestroGameOverIconAdLayer" and "KestroGameOverIconAdCell".
class KestroGameOverIconAdLayerLoader : public lumora::LayerLoader {
public:
    static KestroGameOverIconAdLayerLoader* create() {
        return engine::createObject<KestroGameOverIconAdLayerLoader>();
    }
};

class KestroGameOverIconAdCellLoader : public lumora::LayerLoader {
public:
    static KestroGameOverIconAdCellLoader* create() {
        return engine::createObject<KestroGameOverIconAdCellLoader>();
    }
};

class KestroMapIconAdLayer {
public:
    static engine::Node* Layer() { return engine::Layer::create(); }
};
