// Reads the timelines of a scene file. This is a part of ZUBReader.

#include <cmath>

#include "engine/drawing/SpriteFrame.h"
#include "lumora/reader/ZUBReader.h"
#include "lumora/timelines/ZUBNodePropertyHelper.h"

using namespace engine;
using LumoraInfo::EasingType;
using LumoraInfo::PropertyType;

namespace lumora {

namespace {

// Returns the time, or 0 if the time is negative or not a finite number, as it can be in a damaged file.
float toSeconds(float time) {
    // The comparison alone would already reject NaN, but positive infinity would pass it, hence
    // the test with isfinite.
    return std::isfinite(time) && time > 0 ? time : 0;
}

// Reads one channel of a timeline, such as its sounds. Returns null if the channel has no keyframes.
template <class Messages, class MakeValue>
ZUBSequenceProperty* readChannel(const Messages& messages, const MakeValue& makeValue) {
    // The callers hand this null straight to the sequence's setter, so a sequence without such
    // keyframes gets no channel object.
    if (messages.empty()) return nullptr;
    ZUBSequenceProperty* const channel = ZUBSequenceProperty::create();
    // Keyframes keep their order in the file; nothing here sorts them by time.
    for (const auto& message : messages) {
        ZUBKeyframe* const keyframe = ZUBKeyframe::create();
        keyframe->setTime(toSeconds(message.time()));
        keyframe->setValue(Value(makeValue(message)));
        channel->getKeyframes().pushBack(keyframe);
    }
    return channel;
}

// The number of options depends on the easing type: one parameter for types from Rate up to but
// not including Bounce, the two control points x1, y1, x2, y2 for BezierByTime, and default
// options for the rest. The range test relies on the order of the enum, so a type inserted between
// Rate and Bounce would also read one parameter.
ZUBKeyframe::EasingOptions readEasingOptions(const LumoraInfo::Easing& easing) {
    const auto type = static_cast<EasingType>(easing.type());
    if (type >= EasingType::Rate && type < EasingType::Bounce) return {easing.opt().easing1fopt().param()};
    if (type != EasingType::BezierByTime) return {};
    const LumoraInfo::Easing4fOpt& curve = easing.opt().easing4fopt();
    return {curve.x1(), curve.y1(), curve.x2(), curve.y2()};
}

}  // namespace

// Builds each sequence completely, with its four channels, before adding it to the animation
// manager. The ID of the sequence to play automatically is passed on as it stands, without a check
// that such a sequence exists.
void ZUBReader::readSequences() {
    for (const LumoraInfo::Sequences& message : file_->sequences()) {
        ZUBSequence* const sequence = ZUBSequence::create();
        sequence->setDuration(toSeconds(message.duration()));
        sequence->setName(readCachedString(message.name()));
        sequence->setSequenceId(message.sequenceid());
        sequence->setChainedSequenceId(message.chainedsequenceid());
        readCallbackKeyframesForSeq(sequence, message);
        readSoundKeyframesForSeq(sequence, message);
        readWiseKeyframesForSeq(sequence, message);
        readShakeKeyframesForSeq(sequence, message);
        animationManager_->getSequences().pushBack(sequence);
    }
    animationManager_->setAutoPlaySequenceId(file_->autoplaysequenceid());
}

// Each keyframe becomes a list of name and target. The positions are the only labels, so code that
// reads the channel depends on this order.
void ZUBReader::readCallbackKeyframesForSeq(ZUBSequence* sequence, const LumoraInfo::Sequences& message) {
    const auto toValue = [this](const LumoraInfo::CallbackKeyframe& keyframe) {
        return ValueVector{Value(readCachedString(keyframe.name())), Value(keyframe.target())};
    };
    sequence->setCallbackChannel(readChannel(message.callbackkeyframes(), toValue));
}

// Each keyframe becomes a list of four: the name, then the three sound parameters in order.
void ZUBReader::readSoundKeyframesForSeq(ZUBSequence* sequence, const LumoraInfo::Sequences& message) {
    const auto toValue = [this](const LumoraInfo::SoundKeyframe& keyframe) {
        return ValueVector{Value(readCachedString(keyframe.name())), Value(keyframe.soundparam1()),
                           Value(keyframe.soundparam2()), Value(keyframe.soundparam3())};
    };
    sequence->setSoundChannel(readChannel(message.soundkeyframes(), toValue));
}

// Each keyframe becomes a list of file name, event name, play flag and parameters. The parameters
// are themselves a list of pairs, so two of them give a fourth element like [[key, value], [key,
// value]]. Unlike the names of callbacks and sounds, these strings are taken directly from the
// message and not through readCachedString.
void ZUBReader::readWiseKeyframesForSeq(ZUBSequence* sequence, const LumoraInfo::Sequences& message) {
    const auto toValue = [](const LumoraInfo::WiseKeyframe& keyframe) {
        ValueVector params;
        for (const LumoraInfo::WiseKeyframeParam& param : keyframe.params()) {
            params.emplace_back(ValueVector{Value(param.key()), Value(param.value())});
        }
        return ValueVector{Value(keyframe.bnk_file_name()), Value(keyframe.event_name()),
                           Value(keyframe.playflag()), Value(std::move(params))};
    };
    sequence->setWiseChannel(readChannel(message.wisekeyframes(), toValue));
}

// Each keyframe becomes a list of its two vibration parameters.
void ZUBReader::readShakeKeyframesForSeq(ZUBSequence* sequence, const LumoraInfo::Sequences& message) {
    const auto toValue = [](const LumoraInfo::ShakeKeyframe& keyframe) {
        return ValueVector{Value(keyframe.vibrateparam1()), Value(keyframe.vibrateparam2())};
    };
    sequence->setShakeChannel(readChannel(message.shakekeyframes(), toValue));
}

// Reads which properties of the node the timelines change, and how. If a timeline, or a property in it, is
// listed twice, the last entry counts.
void ZUBReader::readAnimatedProperties(Node* node, const LumoraInfo::Node& message) {
    // The set describes one node at a time, so the names from the previous node have to go first.
    // It then collects names across all timelines of this node.
    animatedProperties_.clear();
    ZUBAnimationManager::Timelines timelines;
    for (const LumoraInfo::SequencePropertyMap& map : message.animatedproperties()) {
        ZUBAnimationManager::Properties properties;
        for (const LumoraInfo::SequenceProperty& entry : map.properties()) {
            const RefPtr<ZUBSequenceProperty> property(ZUBSequenceProperty::create());
            property->setName(readCachedString(entry.name()));
            // The type must be set before the keyframes are read, because readKeyframe uses it to
            // decide how to convert their values.
            property->setType(static_cast<PropertyType>(entry.type()));
            for (const LumoraInfo::Keyframe& keyframe : entry.keyframes()) {
                property->getKeyframes().pushBack(readKeyframe(property->getType(), keyframe));
            }
            animatedProperties_.insert(property->getName());
            // The name alone is the key, so a second entry with the same name replaces the first
            // even if its type differs.
            properties[property->getName()] = property;
        }
        // A repeated sequence ID replaces the whole earlier set of properties; the two sets are
        // not merged.
        timelines[map.sequenceid()] = std::move(properties);
    }
    // A node without timelines is not added to the manager, but one whose timeline lists no
    // properties is.
    if (!timelines.empty()) animationManager_->addNode(node, timelines);
}

ZUBKeyframe* ZUBReader::readKeyframe(PropertyType type, const LumoraInfo::Keyframe& message) {
    ZUBKeyframe* const keyframe = ZUBKeyframe::create();
    std::vector<Vec2> points;
    for (const LumoraInfo::Vec2& point : message.equalpoints()) points.emplace_back(point.x(), point.y());
    keyframe->setEqualPoints(std::move(points));
    keyframe->setTime(toSeconds(message.time()));
    keyframe->setEasingType(static_cast<EasingType>(message.easing().type()));
    keyframe->setEasingOpt(readEasingOptions(message.easing()));
    // The value is converted according to the property's type, since the message itself is the
    // same for all types.
    keyframe->setValue(ZUBNodePropertyHelper::assignProtobufToCCValue(*this, type, message.value(), false));
    // Only sprite frames need more than a value: their keyframes also carry the frame object,
    // looked up by its file and sheet names.
    if (type != PropertyType::SpriteFrame) return keyframe;
    const LumoraInfo::SpriteFrame& frame = message.value().spriteframe();
    keyframe->setObject(getSpriteFrameByName(readCachedString(frame.spritefile()),
                                             readCachedString(frame.spritesheet()), true));
    // Comes after setObject, so the keyframe already has its frame when the manager receives it.
    // This happens only if batch_ is set.
    if (batch_) animationManager_->addDisplayFrameKeykframe(keyframe);
    return keyframe;
}

}  // namespace lumora
