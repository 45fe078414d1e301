/*
 * Makes particle systems and sets their properties from a scene file. The reader passes in one
 * property at a time: setProperty handles the picture first, because its property name and its
 * side effect on the position type depend on EngineConfig. Other names are looked up in the table
 * emitterSetters, and names that the table lacks go to the base loader. Properties take effect in
 * the order in which they arrive, so a later one can replace what an earlier one has set.
 */
#include <tuple>

#include "engine/base/EngineConfig.h"
#include "engine/oldscene/OldSceneLoaders.h"
#include "engine/oldscene/OldSceneSetters.h"
#include "engine/particles/ParticleSystem.h"

namespace engine {

using LumoraInfo::PropertyType;

namespace {

using Emitter = ParticleEmitter;

// The file stores a setting and its variance as one point: x is the value, y the variance. For the
// point (2, 0.5), NewParticles::pick gives numbers from 1.5 to just below 2.5.
Varied variedOf(const OldSceneValue& value) {
    return {value.asPoint().x, value.asPoint().y};
}

// Sets a value and its variance through the emitter's two functions for them.
template <void (Emitter::*setValue)(float), void (Emitter::*setVariance)(float)>
void setVaried(Emitter& emitter, const OldSceneValue& value) {
    (emitter.*setValue)(value.asPoint().x);
    (emitter.*setVariance)(value.asPoint().y);
}

// Properties are found by name alone, so the type given in the file plays no part here. Each
// function picks the conversion that fits its property. Functions for the table must not capture
// anything, since the table holds plain function pointers.
const OldSceneSetters<Emitter> emitterSetters = {
    {"emitterMode", [](Emitter& emitter,
                       const OldSceneValue& value) { emitter.emitterMode = Emitter::Mode(value.asInt()); }},
    {"positionType",
     [](Emitter& emitter, const OldSceneValue& value) {
         emitter.positionType = Emitter::PositionType(value.asInt());
     }},
    {"posVar", [](Emitter& emitter, const OldSceneValue& value) { emitter.posVar = value.asPoint(); }},
    {"gravity", [](Emitter& emitter, const OldSceneValue& value) { emitter.setGravity(value.asPoint()); }},
    {"emissionRate",
     [](Emitter& emitter, const OldSceneValue& value) { emitter.emissionRate = value.asFloat(); }},
    {"duration", [](Emitter& emitter, const OldSceneValue& value) { emitter.duration = value.asFloat(); }},
    {"totalParticles",
     [](Emitter& emitter, const OldSceneValue& value) { emitter.setTotalParticles(value.asInt()); }},
    {"life", [](Emitter& emitter, const OldSceneValue& value) { emitter.life = variedOf(value); }},
    {"startSize", [](Emitter& emitter, const OldSceneValue& value) { emitter.startSize = variedOf(value); }},
    {"endSize", [](Emitter& emitter, const OldSceneValue& value) { emitter.endSize = variedOf(value); }},
    {"startSpin", [](Emitter& emitter, const OldSceneValue& value) { emitter.startSpin = variedOf(value); }},
    {"endSpin", [](Emitter& emitter, const OldSceneValue& value) { emitter.endSpin = variedOf(value); }},
    {"angle", [](Emitter& emitter, const OldSceneValue& value) { emitter.angle = variedOf(value); }},
    {"speed", setVaried<&Emitter::setSpeed, &Emitter::setSpeedVar>},
    {"tangentialAccel", setVaried<&Emitter::setTangentialAccel, &Emitter::setTangentialAccelVar>},
    {"radialAccel", setVaried<&Emitter::setRadialAccel, &Emitter::setRadialAccelVar>},
    {"startRadius", setVaried<&Emitter::setStartRadius, &Emitter::setStartRadiusVar>},
    {"endRadius", setVaried<&Emitter::setEndRadius, &Emitter::setEndRadiusVar>},
    {"rotatePerSecond", setVaried<&Emitter::setRotatePerSecond, &Emitter::setRotatePerSecondVar>},
    {"startColor",
     [](Emitter& emitter, const OldSceneValue& value) {
         // The first colour of the pair is the colour itself, the second is its variance.
         std::tie(emitter.startColor, emitter.startColorVar) = value.asVariedColor();
     }},
    {"endColor",
     [](Emitter& emitter, const OldSceneValue& value) {
         std::tie(emitter.endColor, emitter.endColorVar) = value.asVariedColor();
     }},
    {"emitFirstFrameEnabled",
     [](Emitter& emitter, const OldSceneValue& value) { emitter.setEmitFirstFrameEnabled(value.asBool()); }},
    {"blendFunc",
     [](Emitter& emitter, const OldSceneValue& value) { emitter.setBlendFunc(value.asBlendFunc()); }},
};

}  // namespace

Node* OldSceneParticleLoader::createNode() {
    return ParticleSystemQuad::create();
}

bool OldSceneParticleLoader::setProperty(Node* node, const std::string& name, PropertyType type,
                                         const OldSceneValue& value) {
    auto* const emitter = dynamic_cast<ParticleEmitter*>(node);
    // A node that is no emitter still gets the properties that the base loader knows.
    if (!emitter) return OldSceneLoader::setProperty(node, name, type, value);
    if (type == PropertyType::Texture && name == "texture") {
        emitter->setDisplayFrame(value.asSpriteFrame());
        if (EngineConfig::isCCBParticlePositionTypeSettable())
            emitter->positionType = ParticleEmitter::PositionType::Grouped;
        return true;
    }
    if (type == PropertyType::SpriteFrame) {
        // This comes before the name is checked, so it applies to each property of this type, even
        // one that sets no picture. A "positionType" that comes later in the file still replaces
        // it.
        if (EngineConfig::isParticlePositionTypeGroupWhenSetTexture())
            emitter->positionType = ParticleEmitter::PositionType::Grouped;
        const bool fromSheet = EngineConfig::isCCBParticleUseTexturePlist();
        // With sheets in use, "displayFrame" sets the picture and "texture" goes on to the base
        // loader. Without them "texture" sets it, and another name such as "displayFrame" is
        // skipped but reported as known, so that the reader logs nothing.
        if (name == (fromSheet ? "displayFrame" : "texture")) {
            emitter->setDisplayFrame(value.asSpriteFrame());
            return true;
        }
        return !fromSheet || OldSceneLoader::setProperty(node, name, type, value);
    }
    // The base loader is asked only when the table does not have the name.
    return setFrom(emitterSetters, *emitter, name, value) ||
           OldSceneLoader::setProperty(node, name, type, value);
}

}  // namespace engine
