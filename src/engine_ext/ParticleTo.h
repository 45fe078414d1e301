/*
 * Lets one action change two numbers of a particle emitter together by packing them into a Vec2.
 * The types in `emitter_settings` translate between an emitter and such a pair through a static
 * `get` and `set`, either on a field or by way of the emitter's functions. ParticleTo takes one of
 * them as `Setting`, passes itself to its base PropertyTo and offers `read` and `write`, which
 * find the emitter behind a node and hand it to that setting. The settings hold no data.
 */
#pragma once
// Actions that gradually change a setting of particles. Each action changes two numbers, mostly a value and
// its variance.

#include "engine/actions/PropertyAction.h"
#include "engine/particles/ParticleEmitter.h"

namespace emitter_settings {

using Emitter = engine::ParticleEmitter;

// A setting that is a field of the emitter.
template <engine::Varied Emitter::*field>
struct Field {
    // x carries the value and y the variance: a value of 2 with a variance of 0.5 becomes (2,
    // 0.5).
    static engine::Vec2 get(const Emitter& emitter) {
        return {(emitter.*field).value, (emitter.*field).variance};
    }
    static void set(Emitter& emitter, engine::Vec2 pair) { emitter.*field = {pair.x, pair.y}; }
};

// A setting that is read and written through functions of the emitter.
template <auto getValue, auto getVariance, auto setValue, auto setVariance>
struct Functions {
    static engine::Vec2 get(const Emitter& emitter) {
        return {(emitter.*getValue)(), (emitter.*getVariance)()};
    }
    // Takes the pair in the order in which `get` returns it. The value is set first, so between
    // the two calls the emitter has the new value with the old variance.
    static void set(Emitter& emitter, engine::Vec2 pair) {
        (emitter.*setValue)(pair.x);
        (emitter.*setVariance)(pair.y);
    }
};

// Both numbers belong to `posVar` here: they are its x and y, not a value with its variance.
struct PosVar {
    static engine::Vec2 get(const Emitter& emitter) { return emitter.posVar; }
    static void set(Emitter& emitter, engine::Vec2 variance) { emitter.posVar = variance; }
};

// The pair is the gravity vector itself, so no variance changes along with it.
struct Gravity {
    static engine::Vec2 get(const Emitter& emitter) { return emitter.getGravity(); }
    static void set(Emitter& emitter, engine::Vec2 gravity) { emitter.setGravity(gravity); }
};

using Speed = Functions<&Emitter::getSpeed, &Emitter::getSpeedVar, &Emitter::setSpeed, &Emitter::setSpeedVar>;
using Life = Field<&Emitter::life>;
using StartSize = Field<&Emitter::startSize>;
using EndSize = Field<&Emitter::endSize>;
using StartSpin = Field<&Emitter::startSpin>;
using EndSpin = Field<&Emitter::endSpin>;
using Angle = Field<&Emitter::angle>;
using TangentialAccel = Functions<&Emitter::getTangentialAccel, &Emitter::getTangentialAccelVar,
                                  &Emitter::setTangentialAccel, &Emitter::setTangentialAccelVar>;
using RadialAccel = Functions<&Emitter::getRadialAccel, &Emitter::getRadialAccelVar, &Emitter::setRadialAccel,
                              &Emitter::setRadialAccelVar>;
using StartRadius = Functions<&Emitter::getStartRadius, &Emitter::getStartRadiusVar, &Emitter::setStartRadius,
                              &Emitter::setStartRadiusVar>;
using EndRadius = Functions<&Emitter::getEndRadius, &Emitter::getEndRadiusVar, &Emitter::setEndRadius,
                            &Emitter::setEndRadiusVar>;
using RotatePerSecond = Functions<&Emitter::getRotatePerSecond, &Emitter::getRotatePerSecondVar,
                                  &Emitter::setRotatePerSecond, &Emitter::setRotatePerSecondVar>;

}  // namespace emitter_settings

// Changes the setting gradually to a new pair of numbers. Does nothing on nodes that are not an `Emitter`.
template <class Setting, class Emitter = engine::ParticleEmitter>
class ParticleTo : public engine::PropertyTo<ParticleTo<Setting, Emitter>, engine::Vec2> {
public:
    static ParticleTo* create(float seconds, engine::Vec2 pair) {
        return engine::createObject<ParticleTo>(seconds, pair);
    }
    // The cast gives null for a node of another type and for a null node; the result is then a
    // default Vec2.
    static engine::Vec2 read(const engine::Node* node) {
        const auto* const emitter = dynamic_cast<const Emitter*>(node);
        return emitter ? Setting::get(*emitter) : engine::Vec2();
    }
    // Makes the same cast as `read`, so a node without a setting to read is not written to either.
    static void write(engine::Node* node, engine::Vec2 pair) {
        if (auto* const emitter = dynamic_cast<Emitter*>(node)) Setting::set(*emitter, pair);
    }
};
