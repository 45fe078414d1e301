/*
 * Builds the property tables through which scene files configure particle emitters.
 * emitterProperties lists the settings that both loaders share and joins them with the rows of
 * NodeLoader; each getProperties then adds one row for the frame that the particles show. The rows
 * cast the node to Emitter without a check, so these tables suit only loaders whose nodes derive
 * from ParticleEmitter. Each table is static: it is built on first use and then shared by all
 * loaders of the class.
 */
#include "lumora/reader/ParticleLoader.h"

#include "lumora/reader/ZUBReader.h"

using namespace engine;

namespace lumora {

// ---- Particle nodes that derive from ParticleEmitter

namespace {

using Emitter = ParticleEmitter;

// Copies x and y, in that order, to the two parts of the member: a life of (2, 0.5) in the file
// becomes {2, 0.5}.
PropertyRow variedRow(const std::string& name, Varied Emitter::*setting) {
    return {kinds::floatVar, name, [=](Emitter& emitter, Vec2 value) {
                emitter.*setting = {value.x, value.y};
            }};
}

// Takes the same pair as the overload above, but passes it to two setters: a speed of (100, 20)
// calls setSpeed(100) and then setSpeedVar(20).
PropertyRow variedRow(const std::string& name, void (Emitter::*set)(float),
                      void (Emitter::*setVariance)(float)) {
    return {kinds::floatVar, name, [=](Emitter& emitter, Vec2 value) {
                (emitter.*set)(value.x);
                (emitter.*setVariance)(value.y);
            }};
}

// One value in the file fills two members. Both pointers have the same type, so the compiler
// cannot notice if they are swapped.
PropertyRow colorRow(const std::string& name, ColorF Emitter::*color, ColorF Emitter::*variance) {
    return {kinds::color4FVar, name, [=](Emitter& emitter, const ColorVariance& value) {
                emitter.*color = value.color;
                emitter.*variance = value.variance;
            }};
}

// Shows the frame in the emitter. Also notes the frame's name, so that the frame can be looked up again after
// sprite sheets have been merged.
void showFrame(Emitter& emitter, SpriteFrame* frame, const std::set<std::string>& sheets) {
    // Without a frame, the emitter keeps what it had, including its key info.
    if (!frame) return;
    emitter.setParticlyKeyInfo(!frame->getName().empty(), frame->getName(), sheets);
    emitter.setDisplayFrame(frame);
}

// The table is static, so `base` counts only in the first call, and later calls get the same table
// whatever they pass. Both callers pass the rows of NodeLoader, and a new caller must do the same.
const PropertyTable& emitterProperties(const PropertyTable& base) {
    using namespace kinds;
    static const PropertyTable table(
        {
            {integerLabeled, "emitterMode",
             [](Emitter& emitter, int mode) {
                 // Other numbers are ignored: a 2 in the file leaves the mode as it was instead of
                 // becoming an invalid enum value.
                 if (mode == 0 || mode == 1) emitter.emitterMode = static_cast<Emitter::Mode>(mode);
             }},
            {integerLabeled, "positionType",
             [](Emitter& emitter, int type) {
                 if (type >= 0 && type <= 2) emitter.positionType = static_cast<Emitter::PositionType>(type);
             }},
            {point, "posVar", [](Emitter& emitter, Vec2 variance) { emitter.posVar = variance; }},
            {point, "gravity", &Emitter::setGravity},
            {number, "emissionRate", [](Emitter& emitter, float rate) { emitter.emissionRate = rate; }},
            {number, "duration", [](Emitter& emitter, float seconds) { emitter.duration = seconds; }},
            {integer, "totalParticles", &Emitter::setTotalParticles},
            variedRow("life", &Emitter::life),
            variedRow("startSize", &Emitter::startSize),
            variedRow("endSize", &Emitter::endSize),
            variedRow("startSpin", &Emitter::startSpin),
            variedRow("endSpin", &Emitter::endSpin),
            variedRow("angle", &Emitter::angle),
            variedRow("speed", &Emitter::setSpeed, &Emitter::setSpeedVar),
            variedRow("tangentialAccel", &Emitter::setTangentialAccel, &Emitter::setTangentialAccelVar),
            variedRow("radialAccel", &Emitter::setRadialAccel, &Emitter::setRadialAccelVar),
            variedRow("startRadius", &Emitter::setStartRadius, &Emitter::setStartRadiusVar),
            variedRow("endRadius", &Emitter::setEndRadius, &Emitter::setEndRadiusVar),
            variedRow("rotatePerSecond", &Emitter::setRotatePerSecond, &Emitter::setRotatePerSecondVar),
            colorRow("startColor", &Emitter::startColor, &Emitter::startColorVar),
            colorRow("endColor", &Emitter::endColor, &Emitter::endColorVar),
            {check, "emitFirstFrameEnabled", &Emitter::setEmitFirstFrameEnabled},
            {blendFunc, "blendFunc", &Emitter::setBlendFunc},
            {texture, "texture",
             [](Emitter& emitter, Texture* texture, ZUBReader& reader) {
                 // A missing texture raises an error, whereas showFrame skips a missing sprite
                 // frame.
                 if (!texture) throw LoadError("PLWCCParticleSystemQuadLoader得到一个空的Texture2D");
                 emitter.setTexture(texture);
                 emitter.setParticlyKeyInfo(false, texture->getPath(), reader.getPlists());
             }},
        },
        &base);
    return table;
}

}  // namespace

const PropertyTable& ParticleSystemQuadLoader::getProperties() const {
    // This row does not replace the shared row that is also named "texture". Rows are matched by
    // type and name together, so a file can give either a sprite frame or a texture.
    static const PropertyTable table({{kinds::spriteFrame, "texture",
                                       [](Emitter& emitter, SpriteFrame* frame, ZUBReader& reader) {
                                           showFrame(emitter, frame, reader.getPlists());
                                       }}},
                                     &emitterProperties(NodeLoader::getProperties()));
    return table;
}

const PropertyTable& PLWCCParticleSystemQuadLoader::getProperties() const {
    static const PropertyTable table({{kinds::spriteFrame, "displayFrame",
                                       [](Emitter& emitter, SpriteFrame* frame) {
                                           // The check has to come first, because getSheet is
                                           // called on the frame before showFrame can test it.
                                           // Only the frame's own sheet is passed, not the
                                           // reader's whole set.
                                           if (frame) showFrame(emitter, frame, {frame->getSheet()});
                                       }}},
                                     &emitterProperties(NodeLoader::getProperties()));
    return table;
}

}  // namespace lumora
