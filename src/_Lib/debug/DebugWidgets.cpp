#include "_Lib/debug/DebugWidgets.h"

#include <algorithm>
#include <climits>

#include "_Lib/debug/LibKey.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/labels/Label.h"
#include "engine/scene/Director.h"
#include "engine/scene/Layer.h"

using namespace engine;

namespace {

constexpr Control::State states[] = {Control::Disabled, Control::Highlighted, Control::Normal,
                                     Control::Selected};

constexpr float roomAroundText = 1.2f;

struct ButtonPicture {
    const char* name;
    Color4 color;
};
constexpr ButtonPicture red = {"LibDebug::DebugButtonRed", {220, 60, 50, 255}};
constexpr ButtonPicture black = {"LibDebug::DebugButtonBlack", {0, 0, 0, 255}};
constexpr ButtonPicture grey = {"LibDebug::DebugButtonGrey", {96, 96, 96, 255}};
constexpr ButtonPicture empty = {"LibDebug::DebugButtonEmpty", {0, 0, 0, 0}};

void cacheButtonPictures() {
    for (const auto& [name, color] : {red, black, grey, empty}) {
        const uint8_t pixels[16] = {color.r, color.g, color.b, color.a, color.r, color.g, color.b, color.a,
                                    color.r, color.g, color.b, color.a, color.r, color.g, color.b, color.a};
        DebugWidgets::cacheImage(name, pixels);
    }
}

}  // namespace

// ---- Buttons and labels

ControlButton* DebugWidgets::createDebugButton(const std::string& title, float fontSize) {
    cacheButtonPictures();
    ControlButton* button = ControlButton::create();
    setFontSize(button, fontSize);
    setTitle(button, title, true);
    setBackgroundPic(button, red.name, black.name, grey.name, "");
    button->setZoomOnTouchDown(false);
    return button;
}

void DebugWidgets::setTitle(Node* widget, const std::string& text, bool resize) {
    if (auto* button = dynamic_cast<ControlButton*>(widget)) {
        for (const Control::State state : states) button->setTitleForState(text, state);
        if (resize) button->setPreferredSize(button->getTitleLabel()->getContentSize() * roomAroundText);
    } else if (auto* label = dynamic_cast<Label*>(widget)) {
        label->setString(text);
        if (resize) label->setContentSize(label->getContentSize() * roomAroundText);
    }
}

void DebugWidgets::setFontSize(Node* widget, float size) {
    if (auto* button = dynamic_cast<ControlButton*>(widget)) {
        for (const Control::State state : states) button->setTitleFontSizeForState(size, state);
    } else if (auto* label = dynamic_cast<Label*>(widget)) {
        label->setSystemFontSize(size);
    }
}

void DebugWidgets::setRefEnable(Node* widget, bool enable) {
    if (auto* button = dynamic_cast<ControlButton*>(widget)) {
        button->setEnabled(enable);
    } else if (auto* label = dynamic_cast<Label*>(widget)) {
        label->setTextColor(enable ? Color4::red : Color4::grey);
    }
}

void DebugWidgets::setBackgroundPic(Node* widget, const std::string& normal, const std::string& highlighted,
                                    const std::string& disabled, const std::string& selected) {
    auto* button = dynamic_cast<ControlButton*>(widget);
    if (!button) return;
    const auto set = [&](const std::string& name, Control::State state) {
        button->setBackgroundSpriteFrameForState(getSpriteFrameU(name.empty() ? normal : name), state);
    };
    set(normal, Control::Normal);
    set(highlighted, Control::Highlighted);
    set(disabled, Control::Disabled);
    set(selected, Control::Selected);
}

// ---- Pictures

void DebugWidgets::cacheImage(const std::string& name, std::span<const uint8_t, 16> pixels) {
    TextureCache* textures = TextureCache::getInstance();
    if (textures->find(name)) return;
    Image image;
    image.init(2, 2, pixels.data(), false);
    SpriteFrameCache::getInstance()->add(SpriteFrame::create(textures->add(&image, name)), name);
}

SpriteFrame* DebugWidgets::getSpriteFrameU(const std::string& name) {
    if (SpriteFrame* frame = SpriteFrameCache::getInstance()->find(name)) return frame;
    Texture* texture = TextureCache::getInstance()->load(name);
    return texture ? SpriteFrame::create(texture) : nullptr;
}

// ---- Nodes

void DebugWidgets::addShield(Node* node, int position) {
    if (position != Top && position != Bottom) return;
    const std::string name = position == Top ? "ControlButton_TopShield_By_Qmt_2021_06_04"
                                             : "ControlButton_BottomShield_By_Qmt_2021_06_04";
    if (node->getChildByName(name)) return;
    cacheButtonPictures();
    ControlButton* shield = ControlButton::create();
    setTitle(shield, "", false);
    setBackgroundPic(shield, empty.name, "", "", "");
    const Size size = node->getContentSize();
    shield->setPosition(size.width / 2, size.height / 2);
    shield->setPreferredSize(size * (dynamic_cast<Layer*>(node) ? 3 : 1));
    shield->setZoomOnTouchDown(false);
    node->addChild(shield, position == Top ? INT_MAX : INT_MIN, name);
    node->sortAllChildren();
}

Vec2 DebugWidgets::posInVisibleSize(float xPercent, float yPercent) {
    const Size size = Director::getInstance()->getVisibleSize();
    return {size.width * xPercent / 100, size.height * yPercent / 100};
}

Size DebugWidgets::visualInSize(Node* node, Size size) {
    const Size own = node->getContentSize();
    const float factor = std::max(own.width / size.width, own.height / size.height);
    if (!(factor > 1)) return own;
    node->setScale(1 / factor);
    return own * (1 / factor);
}

bool DebugWidgets::isTouchInside(const Touch* touch, const Node* node) {
    return libdebug::LibKey::isTouchInNode(node, touch->getLocation());
}

bool DebugWidgets::hasVisibleParents(const Node* node) {
    const Node* parent = node->getParent();
    return !parent || (parent->isVisible() && hasVisibleParents(parent));
}
