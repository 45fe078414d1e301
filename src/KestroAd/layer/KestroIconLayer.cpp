#include "KestroAd/layer/KestroIconLayer.h"

#include "engine/drawing/ClippingNode.h"
#include "engine/scene/ColorLayer.h"
#include "sdk/core/Parts.h"

using namespace engine;

// Reads an icon from its scene file. In this file, the class of the root node must have the same name as the
// file.
KestroIconLayer* KestroIconLayer::Layer(const std::string& file) {
    const std::string className = tool().getFileNameNoSuffix(tool().getFileNameForPath(file));
    return readHouseAdScene<KestroIconLayer, KestroIconLayerLoader>(file, className);
}

void KestroIconLayer::toParentLayer(Node* parent) {
    const Size size = parent->getContentSize();
    ClippingNode* const frame =
        ClippingNode::create(ColorLayer::create(Color4(0, 0, 0, 255), size.width, size.height));
    frame->setContentSize(size);
    frame->setCascadeOpacityEnabled(true);
    parent->addChild(frame);

    const float width = getContentSize().width;
    if (width > 0) setScale(size.width / width);
    setIgnoreAnchorPointForPosition(false);
    setAnchorPoint({0.5f, 0.5f});
    setPosition({size.width / 2, size.height / 2});
    frame->addChild(this);
    if (animationManager) animationManager->runAnimations("open");
}

void KestroIconLayer::onEnter() {
    HouseAdScene::onEnter();
    if (animationManager) animationManager->runAnimations("open");
}
