/*
 * Holds the property tables of layers and creates menus. The tables of the colour and gradient
 * layers extend that of LayerLoader, while the safe area layer extends NodeLoader directly. A row
 * without a setter makes a property known but leaves the node unchanged.
 */
#include "lumora/reader/LayerLoader.h"

#include "engine/widgets/Menu.h"

using namespace engine;

namespace lumora {

const PropertyTable& LayerLoader::getProperties() const {
    using namespace kinds;
    // The mouse and keyboard rows have no setter. Without these rows, NodeLoader::handleProperties
    // would treat the flags as unknown and hand them to the game as custom values.
    static const PropertyTable table(
        {
            {check, "isTouchEnabled", &Layer::setTouchEnabled},
            {check, "isAccelerometerEnabled", &Layer::setAccelerometerEnabled},
            {check, "isMouseEnabled"},
            {check, "isKeyboardEnabled"},
        },
        &NodeLoader::getProperties());
    return table;
}

Node* MenuLoader::createNode(Node* /*parent*/, ZUBReader* /*reader*/) {
    Menu* menu = Menu::create();
    // Runs before the properties are set, so a "contentSize" in the file still replaces this empty
    // size.
    if (menu) menu->setContentSize({});
    return menu;
}

const PropertyTable& LayerColorLoader::getProperties() const {
    static const PropertyTable table({{kinds::blendFunc, "blendFunc", &ColorLayer::setBlendFunc}},
                                     &LayerLoader::getProperties());
    return table;
}

const PropertyTable& LayerGradientLoader::getProperties() const {
    using namespace kinds;
    static const PropertyTable table(
        {
            {color3, "startColor", &GradientLayer::setStartColor},
            {color3, "endColor", &GradientLayer::setEndColor},
            {byte, "startOpacity", &GradientLayer::setStartOpacity},
            {byte, "endOpacity", &GradientLayer::setEndOpacity},
            {blendFunc, "blendFunc", &GradientLayer::setBlendFunc},
            {point, "vector", &GradientLayer::setVector},
        },
        &LayerLoader::getProperties());
    return table;
}

const PropertyTable& ZubSafeAreaLayerLoader::getProperties() const {
    // These rows without setters stand in for the rows of NodeLoader that would move and resize
    // the layer.
    static const PropertyTable table({{kinds::position, "position"}, {kinds::size, "contentSize"}},
                                     &NodeLoader::getProperties());
    return table;
}

}  // namespace lumora
