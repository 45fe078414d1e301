#pragma once
// Lets scene files name the class "QCoreLayer".

#include "lumora/reader/LayerLoader.h"

class QCoreLayerLoader : public lumora::LayerLoader {
public:
    static QCoreLayerLoader* create() { return engine::createObject<QCoreLayerLoader>(); }
    engine::Node* createNode(engine::Node* parent, lumora::ZUBReader* reader) override;
};
