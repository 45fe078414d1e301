/*
 * Creates level screens for the scene reader and gives each the LevelServices pointer passed to
 * `create`, which this class keeps but never deletes.
 */
#pragma once

#include "Classes/level/screen/CVexaGameLayerLv.h"
#include "lumora/reader/LayerLoader.h"

// Lets scene files name the class "CVexaGameLayerLv".
class CVexaGameLayerLvLoader : public lumora::LayerLoader {
public:
    static CVexaGameLayerLvLoader* create(LevelServices* services) {
        auto* const loader = engine::createObject<CVexaGameLayerLvLoader>();
        loader->services = services;
        return loader;
    }
    engine::Node* createNode(engine::Node* /*parent*/, lumora::ZUBReader* /*reader*/) override {
        CVexaGameLayerLv* const screen = CVexaGameLayerLv::create();
        // Set right after creation, because the screen's onLayerDidLoad uses it.
        screen->services = services;
        return screen;
    }

private:
    LevelServices* services = nullptr;
};
