/*
 * Changes a node's look after finding out its class by a cast, so a target that is null or of
 * another class is left alone. Pictures are found by name through `getSpriteFrameU`, which first
 * makes sure that the plain colours are in the caches, using `cacheImage`, and then looks up the
 * name like that of any other picture.
 */
#include "ui/compo/ButtonLooks.h"

#include "engine/drawing/Image.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/labels/Label.h"
#include "engine/widgets/ControlButton.h"
#include "ui/qj/button.h"
#include "ui/qj/sprite.h"

using namespace engine;

namespace compo {

void setTitle(Ref* target, const std::string& title, bool resize) {
    if (auto* const button = dynamic_cast<ControlButton*>(target)) {
        qj::button::unifyTitle(button, title, resize);
    } else if (auto* const label = dynamic_cast<Label*>(target)) {
        label->setString(title);
        // Leaves a margin around the new text: a size of 100 × 20 becomes 120 × 24.
        if (resize) label->setContentSize(label->getContentSize() * 1.2f);
    }
}

void setFontSize(Ref* target, float size) {
    auto* const button = dynamic_cast<ControlButton*>(target);
    // For a button, the size goes to its title label. The check below also covers a button that
    // has none.
    auto* const label = button ? button->getTitleLabel() : dynamic_cast<Label*>(target);
    if (label) label->setSystemFontSize(size);
}

void setBackground(Ref* target, const std::string& normal, const std::string& highlighted,
                   const std::string& disabled, const std::string& selected) {
    auto* const button = dynamic_cast<ControlButton*>(target);
    if (!button) return;
    const auto set = [&](Control::State state, const std::string& name) {
        button->setBackgroundSpriteFrameForState(getSpriteFrameU(name.empty() ? normal : name), state);
    };
    set(Control::Normal, normal);
    set(Control::Highlighted, highlighted);
    set(Control::Disabled, disabled);
    set(Control::Selected, selected);
}

SpriteFrame* getSpriteFrameU(const std::string& name) {
    static const std::pair<const char*, Color4> plainPictures[] = {
        {"CompoButton::DebugButtonRed", {220, 60, 50, 255}},
        {"CompoButton::DebugButtonBlack", {0, 0, 0, 255}},
        {"CompoButton::DebugButtonGrey", {96, 96, 96, 255}},
        {"CompoButton::DebugButtonEmpty", {0, 0, 0, 0}},
    };
    // This must come before the lookup, which could not find the plain names otherwise. After the
    // first call it costs little, because `cacheImage` returns early for a known name.
    for (const auto& [plainName, color] : plainPictures) cacheImage(plainName, {color, color, color, color});
    return qj::sprite::getSpriteFrameU(name);
}

void cacheImage(const std::string& name, const Pixels& pixels) {
    TextureCache* const textures = TextureCache::getInstance();
    // The first picture under a name stays: a second call with other pixels changes nothing.
    if (textures->find(name)) return;
    Image image;
    image.init(2, 2, pixels.data(), false);
    // Texture and sprite frame are cached under the same name.
    SpriteFrameCache::getInstance()->add(SpriteFrame::create(textures->add(&image, name)), name);
}

}  // namespace compo
