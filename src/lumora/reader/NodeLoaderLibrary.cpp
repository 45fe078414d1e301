/*
 * Fills a map from class names to loaders out of a built-in table, and keeps one shared library
 * for callers that need no set of their own. The table holds a factory function for each name, so
 * no loader exists until registerDefaultNodeLoaders runs. getInstance builds the shared library on
 * first use, and again on the first use after destroyInstance. The map's references keep the
 * loaders alive, so a plain pointer from getNodeLoader may dangle once its name is unregistered or
 * the library is purged.
 */
#include "lumora/reader/NodeLoaderLibrary.h"

#include "lumora/reader/ButtonLoader.h"
#include "lumora/reader/CustomNodeLoader.h"
#include "lumora/reader/LabelLoader.h"
#include "lumora/reader/LayerLoader.h"
#include "lumora/reader/ParticleLoader.h"
#include "lumora/reader/SpriteLoader.h"
#include "lumora/reader/WidgetLoader.h"
#include "lumora/reader/ZUBFile.h"

namespace lumora {

namespace {

// Gives each loader class a factory with the same signature, so that the table below can hold
// plain function pointers.
template <class Loader>
NodeLoader* make() {
    return engine::createObject<Loader>();
}

constexpr struct {
    const char* className;
    NodeLoader* (*make)();
} defaultLoaders[] = {
    {"CCNode", make<NodeLoader>},
    {"CCLayer", make<LayerLoader>},
    {"CCLayerColor", make<LayerColorLoader>},
    {"CCLayerGradient", make<LayerGradientLoader>},
    {"CCSprite", make<SpriteLoader>},
    {"CCLabelBMFont", make<LabelBMFontLoader>},
    {"CCLabelTTF", make<LabelTTFLoader>},
    {"CCScale9Sprite", make<Scale9SpriteLoader>},
    {"CCScrollView", make<ScrollViewLoader>},
    {"ZUBFile", make<ZUBFileLoader>},
    {"CCMenu", make<MenuLoader>},
    {"CCMenuItemImage", make<MenuItemImageLoader>},
    {"CCControlButton", make<ControlButtonLoader>},
    {"CCParticleSystemQuad", make<ParticleSystemQuadLoader>},
    {"SkeletonAnimation", make<SkeletonAnimationLoader>},
    {"SkeletonAnimation4", make<SkeletonAnimation4Loader>},
    {"WqFrameActionSprite", make<WqFrameActionSpriteLoader>},
    {"PLWParticleSystem", make<PLWCCParticleSystemQuadLoader>},
    {"KParticleSystem", make<KParticleSystemLoader>},
    {"ZUBNodeButton", make<ZUBNodeButtonLoader>},
    {"CCProgressTimer", make<ProgressTimerLoader>},
    {"UICheckBox", make<CheckBoxLoader>},
    {"UISlider", make<SliderLoader>},
    {"UIEditBox", make<EditBoxLoader>},
    {"CCTableView", make<TableViewLoader>},
    {"CCBlockTouchLayer", make<BlockTouchLayerLoader>},
    {"TiledPolygonSprite", make<TiledPolygonSpriteLoader>},
    {"ZubBakeNode", make<ZubBakeNodeLoader>},
    {"ZUBPolygonClippingNode", make<PolygonClippingNodeLoader>},
    {"ZUBPolygonClippingNode2", make<PolygonClippingNodeLoader>},
    {"MatteNode", make<MatteNodeLoader>},
    {"MatteRenderNode", make<MatteRenderNodeLoader>},
    {"ZubSafeAreaLayer", make<ZubSafeAreaLayerLoader>},
};

// The holder is allocated once and never deleted. No destructor therefore releases the library
// during program exit, when objects that it depends on might already be gone.
engine::RefPtr<NodeLoaderLibrary>& sharedLibrary() {
    static auto* const library = new engine::RefPtr<NodeLoaderLibrary>;
    return *library;
}

}  // namespace

NodeLoaderLibrary* NodeLoaderLibrary::newDefaultNodeLoaderLibrary() {
    NodeLoaderLibrary* library = create();
    library->registerDefaultNodeLoaders();
    return library;
}

NodeLoaderLibrary* NodeLoaderLibrary::getInstance() {
    if (!sharedLibrary()) sharedLibrary() = newDefaultNodeLoaderLibrary();
    return sharedLibrary();
}

void NodeLoaderLibrary::destroyInstance() {
    sharedLibrary().reset();
}

// Goes through registerNodeLoader, so a loader that was registered earlier for one of these names
// stays in place. The default loader for that name is still created, but not stored.
void NodeLoaderLibrary::registerDefaultNodeLoaders() {
    for (const auto& [className, make] : defaultLoaders) registerNodeLoader(className, make());
}

void NodeLoaderLibrary::registerNodeLoader(const std::string& className, NodeLoader* loader) {
    // try_emplace leaves an existing entry untouched. To replace a loader, unregister its name
    // first.
    loaders_.try_emplace(className, loader);
}

void NodeLoaderLibrary::unregisterNodeLoader(const std::string& className) {
    loaders_.erase(className);
}

NodeLoader* NodeLoaderLibrary::getNodeLoader(const std::string& className) const {
    const auto found = loaders_.find(className);
    return found == loaders_.end() ? nullptr : found->second.get();
}

}  // namespace lumora
