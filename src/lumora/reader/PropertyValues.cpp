/*
 * Copies protobuf messages from scene files into the structs that the engine and the loaders use.
 * Small conversions are building blocks for larger ones: curve and gradient records go through
 * toCurve and toGradient, which convert their keys one at a time. Many results are filled by
 * position, so the order of the values must follow the order of the members in the target struct.
 * Integers are narrowed by plain casts, without clamping or an error.
 */
#include "lumora/reader/PropertyValues.h"

namespace lumora {

namespace {

// Keeps the low eight bits: 255 stays 255, 256 becomes 0 and -1 becomes 255.
uint8_t lowByte(int value) {
    return static_cast<uint8_t>(value);
}

// The keys keep their order in the message; they are neither sorted nor checked for equal times.
KQV::AnimationCurveData toCurve(const LumoraInfo::AnimationCurveData& message) {
    KQV::AnimationCurveData curve;
    for (const LumoraInfo::KeyframeData& key : message.keys()) {
        curve.keys.push_back({key.time(), key.value(), key.inslope(), key.outslope()});
    }
    curve.preInfinity = message.preinfinity();
    curve.postInfinity = message.postinfinity();
    return curve;
}

KQV::GradientNEWData toGradient(const LumoraInfo::GradientNEWData& message) {
    KQV::GradientNEWData gradient;
    for (const LumoraInfo::Color3BData& key : message.colorkeys()) {
        // The time is narrowed to 16 bits, so only 0 to 65535 come through unchanged. The same
        // holds for the alpha keys below.
        gradient.colorKeys.push_back({static_cast<uint16_t>(key.time()), toValue(key.color())});
    }
    for (const LumoraInfo::AlphaData& key : message.alphakeys()) {
        gradient.alphaKeys.push_back({static_cast<uint16_t>(key.time()), static_cast<uint16_t>(key.alpha())});
    }
    return gradient;
}

}  // namespace

engine::Vec2 toValue(const LumoraInfo::Vec2& message) {
    return {message.x(), message.y()};
}

engine::Vec3 toValue(const LumoraInfo::Vec3& message) {
    return {message.x(), message.y(), message.z()};
}

engine::Color3 toValue(const LumoraInfo::Color3& message) {
    return {lowByte(message.r()), lowByte(message.g()), lowByte(message.b())};
}

engine::Color4 toValue(const LumoraInfo::Color4& message) {
    return {lowByte(message.r()), lowByte(message.g()), lowByte(message.b()), lowByte(message.a())};
}

ColorVariance toValue(const LumoraInfo::Color4FVar& message) {
    return {{message.r(), message.g(), message.b(), message.a()},
            {message.rvar(), message.gvar(), message.bvar(), message.avar()}};
}

Flip toValue(const LumoraInfo::Flip& message) {
    return {message.flipx(), message.flipy()};
}

engine::BlendFunc toValue(const LumoraInfo::Blendmode& message) {
    return {static_cast<uint32_t>(message.src()), static_cast<uint32_t>(message.dst())};
}

std::vector<engine::Vec2> toValue(const LumoraInfo::PolygonVerts& message) {
    std::vector<engine::Vec2> corners;
    for (const LumoraInfo::Vec2& corner : message.verts()) corners.push_back(toValue(corner));
    return corners;
}

engine::LocalizationModel toValue(const LumoraInfo::LocalizationModel& message) {
    return {message.enabled(), message.usecustomfile(), message.customfilepath(), message.key()};
}

engine::LocalizationModelV2 toValue(const LumoraInfo::LocalizationModelV2& message) {
    return {message.enabled(), message.lanfile(), message.lankey()};
}

MaterialBall toValue(const LumoraInfo::MaterialBall& message) {
    // Copying the range into a std::map orders the parameters by name, whatever their order in the
    // message.
    return {message.materialballpath(), {message.params().begin(), message.params().end()}};
}

ZubBakeNodeFrame toValue(const LumoraInfo::BakeAnimation& message) {
    return {message.animationname(), message.frame(), message.loop()};
}

WiseEventData toValue(const LumoraInfo::Wise& message) {
    WiseEventData sound{message.eventname(), message.bnkfile(), {}, message.playflag()};
    // Without an event name the parameters are left out, but the file name and the flag are kept.
    if (sound.eventName.empty()) return sound;
    for (const LumoraInfo::WiseParam& param : message.params()) {
        // The file supplies the key and the value; the other members get the same constants for
        // every parameter.
        sound.params.push_back({param.key(), param.value(), 0, 100, {}});
    }
    return sound;
}

KQV::MinMaxCurveData toValue(const LumoraInfo::MinMaxCurveData& message) {
    // The maximum comes before the minimum. Both curves have the same type, so swapping them would
    // still compile.
    return {message.scalar(), toCurve(message.maxcurve()), toCurve(message.mincurve()),
            message.minmaxstate()};
}

KQV::MinMaxGradientData toValue(const LumoraInfo::MinMaxGradientData& message) {
    // The order changes midway: gradients go maximum first, colours minimum first.
    return {toGradient(message.maxgradient()), toGradient(message.mingradient()), toValue(message.mincolor()),
            toValue(message.maxcolor()), message.minmaxstate()};
}

KQV::EmissionData toValue(const LumoraInfo::EmissionData& message) {
    KQV::EmissionData emission;
    for (const LumoraInfo::BurstData& burst : message.bursts()) {
        // The count is narrowed to 16 bits, so a whole number above 65535 would not survive.
        emission.bursts.push_back({burst.time(), static_cast<uint16_t>(burst.count())});
    }
    return emission;
}

}  // namespace lumora
