/*
 * Hands the stored `value_` of each action to its receiver in one `update` call: the target node,
 * the player of a nested file, the audio engine or the device.
 */
#include "lumora/timelines/InstantActions.h"

#include "engine/base/EngineConfig.h"
#include "engine/labels/Label.h"
#include "engine/services/Device.h"
#include "lumora/timelines/ZUBAnimationManager.h"

using namespace engine;

namespace lumora {

void ZUBSetSpriteFrame::update(float /*t*/) {
    if (auto* sprite = dynamic_cast<Sprite*>(getTarget())) sprite->setSpriteFrame(value_);
}

void ZUBLabelString::update(float /*t*/) {
    if (auto* label = dynamic_cast<Label*>(getTarget())) label->setLocalizationString(value_);
}

void ZUBAnimation::update(float /*t*/) {
    ZUBAnimationManager* const manager = ZUBAnimationManager::fromNode(getTarget());
    if (!manager) return;
    const int id = manager->resolveSequenceId(value_);
    // The id is still -1 only if the file starts no timeline by itself. With an auto-play id of 3,
    // both -1 and -2 have become 3 and are played.
    if (id == -1) {
        manager->refreshStatusOnFirstFream(id, 0);
    } else {
        manager->runAnimations(id, 0);
    }
}

void ZubBakeAnimationInstantAction::update(float /*t*/) {
    auto* const node = dynamic_cast<ZubBakeNode*>(getTarget());
    if (node && !value_.animationName.empty()) node->playAnimation(value_.animationName, value_.loop, 1);
}

void ZUBSoundEffect::update(float /*t*/) {
    if (!EngineConfig::getCCBAudioEnable()) return;
    // Cuts the name at its last dot, so "click.mp3" is played as "click". Without a dot, `rfind`
    // returns `npos` and the whole name is kept.
    zubprotocol::ZubAudio::getInstance()->playAudio(value_.substr(0, value_.rfind('.')));
}

void ZUBWiseEffect::update(float /*t*/) {
    if (!EngineConfig::getCCBAudioEnable()) return;
    zubprotocol::ZubAudio::getInstance()->playAudio(value_.event, value_.bank, value_.flag, value_.params);
}

void ZUBShakeEffect::update(float /*t*/) {
    Device::vibrate(value_.first, value_.second);
}

}  // namespace lumora
