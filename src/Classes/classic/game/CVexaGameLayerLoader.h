#pragma once
// Lets scene files name the class "CVexaGameLayer".

#include "Classes/classic/game/CVexaGameLayer.h"
#include "lumora/reader/LayerLoader.h"

class CVexaGameLayerLoader : public lumora::LayerLoader {
public:
    static CVexaGameLayerLoader* create() { return engine::createObject<CVexaGameLayerLoader>(); }
    engine::Node* createNode(engine::Node* /*parent*/, lumora::ZUBReader* /*reader*/) override {
        return CVexaGameLayer::create();
    }
};
