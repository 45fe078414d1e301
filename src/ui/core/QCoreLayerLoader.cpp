/*
 * Makes a new QCoreLayer for each call, ignoring parent and reader.
 */
#include "ui/core/QCoreLayerLoader.h"

#include "ui/core/QCoreLayer.h"

engine::Node* QCoreLayerLoader::createNode(engine::Node* /*parent*/, lumora::ZUBReader* /*reader*/) {
    return QCoreLayer::create();
}
