#include "ui/qj/ccb.h"

#include "lumora/reader/ZUBReader.h"
#include "ui/core/QCoreLayer.h"

using namespace engine;

namespace qj::ccb {

// Adds the loaders to the library, which is made on first use and kept until the process ends.
lumora::NodeLoaderLibrary* registerNodeLoaderLibrary(const NodeLoaders& loaders) {
    static auto& library =
        *new RefPtr<lumora::NodeLoaderLibrary>(lumora::NodeLoaderLibrary::newDefaultNodeLoaderLibrary());
    for (const auto& [className, loader] : loaders) library->registerNodeLoader(className, loader);
    return library;
}

Node* loadFromCCB(const std::string& file, Ref* owner) {
    return lumora::ZUBReader(registerNodeLoaderLibrary()).readNodeGraphFromFile(file, owner);
}

}  // namespace qj::ccb

QCoreLayer* createQcoreLayerFromCCb(const std::string& file, const json11::Json& data) {
    auto* const layer = dynamic_cast<QCoreLayer*>(qj::ccb::loadFromCCB(file));
    if (!layer) return nullptr;
    layer->initData(data);
    layer->onLayerDidLoad();
    return layer;
}
