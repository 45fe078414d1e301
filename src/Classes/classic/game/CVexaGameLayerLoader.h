#pragma once

#include "Classes/classic/game/CVexaGameLayer.h"
#include "lumora/reader/LayerLoader.h"

// Lets scene files name the class "CVexaGameLayer".
class CVexaGameLayerLoader : public lumora::LayerLoader {
public:
    static CVexaGameLayerLoader* create() { return engine::createObject<CVexaGameLayerLoader>(); }
    engine::Node* createNode(engine::Node* /*parent*/, lumora::ZUBReader* /*reader*/) override {
        return CVexaGameLayer::create();
    }
};
