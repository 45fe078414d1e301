#pragma once

#include "lumora/reader/LayerLoader.h"

// Creates the nodes of class "QCoreLayer" that scene files contain.
class QCoreLayerLoader : public lumora::LayerLoader {
public:
    static QCoreLayerLoader* create() { return engine::createObject<QCoreLayerLoader>(); }
    engine::Node* createNode(engine::Node* parent, lumora::ZUBReader* reader) override;
};
