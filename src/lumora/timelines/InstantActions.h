#pragma once
// Actions for one moment of a timeline: each does its whole work in one step.

#include <string>
#include <vector>

#include "bake/ZubBakeNode.h"
#include "engine/actions/Action.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/widgets/Control.h"
#include "engine_ext/ZubAudio.h"

namespace lumora {

// An action that is made from one value. `Self` uses the value in its `update`.
template <class Self, class Value>
class ValueAction : public engine::InstantAction {
public:
    static Self* create(Value value) { return engine::createObject<Self>(std::move(value)); }
    bool init(Value value) {
        value_ = std::move(value);
        return true;
    }
    engine::InstantAction* clone() const override { return create(value_); }
    engine::InstantAction* reverse() const override { return clone(); }

protected:
    Value value_{};
};

// ---- Actions that change the node. An action does nothing if the node is not of the class that it is made
// for.

class ZUBSetSpriteFrame : public ValueAction<ZUBSetSpriteFrame, engine::RefPtr<engine::SpriteFrame>> {
public:
    void update(float t) override;
};

class ZUBLabelString : public ValueAction<ZUBLabelString, std::string> {
public:
    static ZUBLabelString* actionWithText(const std::string& text) { return create(text); }
    void update(float t) override;
};

// Plays a timeline of a nested scene file. The node must be the root of that file. -1 and -2 stand for the
// timeline that the file plays first. If the file plays none by itself, its nodes are shown as they were
// loaded.
class ZUBAnimation : public ValueAction<ZUBAnimation, int> {
public:
    void update(float t) override;
};

class ZubBakeAnimationInstantAction : public ValueAction<ZubBakeAnimationInstantAction, ZubBakeNodeFrame> {
public:
    void update(float t) override;
};

// Switches a property of the node on or off. The reversed action does the opposite.
template <class Target, void (Target::*set)(bool), bool on>
class SwitchAction : public engine::InstantAction {
public:
    static SwitchAction* create() { return engine::createObject<SwitchAction>(); }
    SwitchAction* clone() const override { return create(); }
    engine::InstantAction* reverse() const override { return SwitchAction<Target, set, !on>::create(); }
    void update(float /*t*/) override {
        if (auto* target = dynamic_cast<Target*>(getTarget())) (target->*set)(on);
    }
};
using Enable = SwitchAction<engine::Control, &engine::Control::setEnabled, true>;
using Disable = SwitchAction<engine::Control, &engine::Control::setEnabled, false>;
using EnableMaterial = SwitchAction<engine::Sprite, &engine::Sprite::setMaterialEnable, true>;
using DisableMaterial = SwitchAction<engine::Sprite, &engine::Sprite::setMaterialEnable, false>;

// ---- Sounds and vibration. Scene files can play sounds only while `EngineConfig` allows it.

class ZUBSoundEffect : public ValueAction<ZUBSoundEffect, std::string> {
public:
    static ZUBSoundEffect* actionWithSoundFile(const std::string& file) { return create(file); }
    void update(float t) override;
};

struct SoundEvent {
    std::string event, bank;
    bool flag = false;
    std::vector<zubprotocol::AudioParam> params;
};

class ZUBWiseEffect : public ValueAction<ZUBWiseEffect, SoundEvent> {
public:
    static ZUBWiseEffect* actionWithConfig(const std::string& event, const std::string& bank, bool flag,
                                           std::vector<zubprotocol::AudioParam> params) {
        return create({event, bank, flag, std::move(params)});
    }
    void update(float t) override;
};

// The two numbers that are passed to `Device::vibrate`.
struct Shake {
    int first = 0, second = 0;
};

class ZUBShakeEffect : public ValueAction<ZUBShakeEffect, Shake> {
public:
    static ZUBShakeEffect* create(int first, int second) { return ValueAction::create({first, second}); }
    void update(float t) override;
};

}  // namespace lumora
