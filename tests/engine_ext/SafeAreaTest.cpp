/*
 * Checks that a safe area layer keeps to the rectangle it is given, whatever its own setters are
 * told, and that the editor's manager hands each new rectangle on to its layers. Both tests read
 * position and size back together through placeOf, in world space.
 */
#include "engine_ext/EditorZubSafeAreaLayer.h"
#include "support/Screen.h"

using namespace engine;

namespace {

Rect placeOf(const Node* layer) {
    return {layer->convertToWorldSpace({0, 0}), layer->getContentSize()};
}

}  // namespace

TEST(SafeArea, IsCoveredWhateverPlaceALayerIsGiven) {
    const Screen screen;
    auto* const layer = ZubSafeAreaLayer::create();
    layer->setPosition(100, 100);
    layer->setPosition({100, 100});
    layer->setContentSize({10, 10});
    layer->setAnchorPoint({0.5f, 0.5f});
    EXPECT_EQ(placeOf(layer), Director::getInstance()->getView()->getSafeAreaRect());
}

TEST(SafeArea, OfTheEditorMovesAllItsLayers) {
    const Screen screen;
    auto* const manager = EditorZubSafeAreaManager::getInstance();
    // It lives only until the release below, before the first update, so the manager must not
    // reach for a layer that is gone.
    auto* const gone = new EditorZubSafeAreaLayer;
    auto* const first = EditorZubSafeAreaLayer::create();
    manager->addZubSafeAreaLayer(first);
    manager->addZubSafeAreaLayer(nullptr);
    gone->release();
    const Rect notched(0, 20, 320, 200);
    manager->updateSafeAreaRect(notched);
    // Created after the update, it has to start with the current rectangle instead of waiting for
    // the next one.
    auto* const second = EditorZubSafeAreaLayer::create();
    EXPECT_EQ(placeOf(first), notched);
    EXPECT_EQ(placeOf(second), notched);
    manager->removeZubSafeAreaLayer(first);
    manager->updateSafeAreaRect({});
    EXPECT_EQ(placeOf(first), notched) << "it was listed once";
    EXPECT_EQ(placeOf(second), Rect());
}
