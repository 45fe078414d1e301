// The channels of a timeline: callbacks, sounds and vibration at fixed moments.

#include "engine/actions/Calls.h"
#include "engine/actions/Sequence.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "lumora/timelines/InstantActions.h"
#include "lumora/timelines/SceneOwner.h"
#include "lumora/timelines/ZUBAnimationManager.h"

using namespace engine;
using LumoraInfo::TargetType;

namespace lumora {

namespace {

// Returns one action that runs the actions of all keyframes, each at its time. `makeAction` makes the action
// of a keyframe. If it returns null, nothing happens at that keyframe.
template <class MakeAction>
FiniteAction* channelAction(const ZUBSequenceProperty* channel, const MakeAction& makeAction) {
    if (!channel) return nullptr;
    std::vector<FiniteAction*> steps;
    float passed = 0;
    for (const ZUBKeyframe* keyframe : channel->getKeyframes()) {
        if (keyframe->getTime() > passed) steps.push_back(DelayTime::create(keyframe->getTime() - passed));
        steps.push_back(makeAction(keyframe->getValue().asValueVector()));
        passed = keyframe->getTime();
    }
    return Sequence::create(steps);
}

void dispatch(const std::string& event, void* data = nullptr) {
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(event, data);
}

// Returns an action that calls the object's handler of this name. Returns null if the object has no such
// handler.
FiniteAction* callHandler(Ref* object, const std::string& name) {
    auto* const resolver = dynamic_cast<ZUBSelectorResolver*>(object);
    if (!resolver || name.empty()) return nullptr;
    const CallFuncSelector handler = resolver->onResolveZUBCCCallFuncSelector(object, name);
    if (!handler) return nullptr;
    return CallFuncN::create([object = WeakPtr<Ref>(object), name, handler](Node* root) {
        if (!object) return;
        dispatch("__CCCallFuncSelector__" + name);
        bindWeakly(object, handler)(root);
    });
}

FiniteAction* announce(const std::string& name) {
    return CallFunc::create([name] {
        std::string heard = name;
        dispatch("ZUBAnimationManager_ActionForCallbackChannel_ZubWiseEvent", &heard);
    });
}

std::vector<zubprotocol::AudioParam> toAudioParams(const Value& list) {
    std::vector<zubprotocol::AudioParam> params;
    for (const Value& param : list.asValueVector()) {
        const ValueVector& parts = param.asValueVector();
        params.push_back({valueAt(parts, 0).asString(), valueAt(parts, 1).asFloat(), 0, 0, {}});
    }
    return params;
}

}  // namespace

FiniteAction* ZUBAnimationManager::actionForCallbackChannel(const ZUBSequenceProperty* channel) const {
    return channelAction(channel, [this](const ValueVector& value) -> FiniteAction* {
        const std::string name = valueAt(value, 0).asString();
        switch (TargetType(valueAt(value, 1).asInt())) {
            case TargetType::DocumentRoot:
                return callHandler(root_, name);
            case TargetType::Owner:
                return callHandler(owner_, name);
            case TargetType::Event:
                return announce(name);
            default:
                return nullptr;
        }
    });
}

FiniteAction* ZUBAnimationManager::actionForSoundChannel(const ZUBSequenceProperty* channel) const {
    return channelAction(channel, [](const ValueVector& value) {
        return ZUBSoundEffect::actionWithSoundFile(valueAt(value, 0).asString());
    });
}

FiniteAction* ZUBAnimationManager::actionForWiseChannel(const ZUBSequenceProperty* channel) const {
    return channelAction(channel, [](const ValueVector& value) {
        const std::string bank = valueAt(value, 0).asString(), event = valueAt(value, 1).asString();
        return ZUBWiseEffect::actionWithConfig(event, bank, valueAt(value, 2).asBool(),
                                               toAudioParams(valueAt(value, 3)));
    });
}

FiniteAction* ZUBAnimationManager::actionForShakeChannel(const ZUBSequenceProperty* channel) const {
    return channelAction(channel, [](const ValueVector& value) {
        return ZUBShakeEffect::create(valueAt(value, 0).asInt(), valueAt(value, 1).asInt());
    });
}

}  // namespace lumora
