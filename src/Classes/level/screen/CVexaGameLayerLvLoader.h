#pragma once
// Lets scene files name the class "CVexaGameLayerLv".

#include "Classes/level/screen/CVexaGameLayerLv.h"
#include "lumora/reader/LayerLoader.h"

class CVexaGameLayerLvLoader : public lumora::LayerLoader {
public:
    static CVexaGameLayerLvLoader* create() { return engine::createObject<CVexaGameLayerLvLoader>(); }
    engine::Node* createNode(engine::Node* /*parent*/, lumora::ZUBReader* /*reader*/) override {
        return CVexaGameLayerLv::create();
    }
};
