#pragma once
// What changes over a part of a timeline, beyond the engine's own actions. On nodes of another class nothing
// happens.

#include <vector>

#include "engine/actions/Moves.h"
#include "engine/particles/ParticleEmitter.h"

namespace lumora {

using ZUBRotateTo = engine::RotateTo;

class ZUBRotateXTo : public engine::PropertyTo<ZUBRotateXTo, float> {
public:
    static ZUBRotateXTo* create(float seconds, float degrees) {
        return engine::createObject<ZUBRotateXTo>(seconds, degrees);
    }
    static float read(const engine::Node* node) { return node->getRotationSkewX(); }
    static void write(engine::Node* node, float degrees) { node->setRotationSkewX(degrees); }
};

class ZUBRotateYTo : public engine::PropertyTo<ZUBRotateYTo, float> {
public:
    static ZUBRotateYTo* create(float seconds, float degrees) {
        return engine::createObject<ZUBRotateYTo>(seconds, degrees);
    }
    static float read(const engine::Node* node) { return node->getRotationSkewY(); }
    static void write(engine::Node* node, float degrees) { node->setRotationSkewY(degrees); }
};

// Goes through the pictures of a frame sprite, from one number to another.
class ZUBFrameIndexTo : public engine::IntervalAction {
public:
    static ZUBFrameIndexTo* create(float seconds, int from, int to) {
        return engine::createObject<ZUBFrameIndexTo>(seconds, from, to);
    }
    bool init(float seconds, int from, int to);

    ZUBFrameIndexTo* clone() const override { return create(getDuration(), from_, to_); }
    void update(float t) override;

private:
    int from_ = 0, to_ = 0;
};

// Changes the polygon of a clipping node, corner by corner. Corners that the second polygon lacks stay.
class ZUBPolygonVertsAction : public engine::IntervalAction {
public:
    using Corners = std::vector<engine::Vec2>;

    static ZUBPolygonVertsAction* create(float seconds, const Corners& from, const Corners& to) {
        return engine::createObject<ZUBPolygonVertsAction>(seconds, from, to);
    }
    bool init(float seconds, const Corners& from, const Corners& to);

    ZUBPolygonVertsAction* clone() const override { return create(getDuration(), from_, to_); }
    void update(float t) override;

private:
    Corners from_, to_;
};

// ---- Particles: two numbers at a time, mostly a value and its variance.

// A setting that is a field of the emitter.
template <engine::Varied engine::ParticleEmitter::*field>
struct EmitterField {
    static engine::Vec2 get(const engine::ParticleEmitter& emitter) {
        return {(emitter.*field).value, (emitter.*field).variance};
    }
    static void set(engine::ParticleEmitter& emitter, engine::Vec2 pair) {
        emitter.*field = {pair.x, pair.y};
    }
};

// One that is reached through functions.
template <auto getValue, auto getVariance, auto setValue, auto setVariance>
struct EmitterSetting {
    static engine::Vec2 get(const engine::ParticleEmitter& emitter) {
        return {(emitter.*getValue)(), (emitter.*getVariance)()};
    }
    static void set(engine::ParticleEmitter& emitter, engine::Vec2 pair) {
        (emitter.*setValue)(pair.x);
        (emitter.*setVariance)(pair.y);
    }
};

struct EmitterPosVar {
    static engine::Vec2 get(const engine::ParticleEmitter& emitter) { return emitter.posVar; }
    static void set(engine::ParticleEmitter& emitter, engine::Vec2 variance) { emitter.posVar = variance; }
};

struct EmitterGravity {
    static engine::Vec2 get(const engine::ParticleEmitter& emitter) { return emitter.getGravity(); }
    static void set(engine::ParticleEmitter& emitter, engine::Vec2 gravity) { emitter.setGravity(gravity); }
};

template <class Setting>
class ParticleTo : public engine::PropertyTo<ParticleTo<Setting>, engine::Vec2> {
public:
    static ParticleTo* create(float seconds, engine::Vec2 pair) {
        return engine::createObject<ParticleTo>(seconds, pair);
    }
    static engine::Vec2 read(const engine::Node* node) {
        const auto* const emitter = dynamic_cast<const engine::ParticleEmitter*>(node);
        return emitter ? Setting::get(*emitter) : engine::Vec2();
    }
    static void write(engine::Node* node, engine::Vec2 pair) {
        if (auto* emitter = dynamic_cast<engine::ParticleEmitter*>(node)) Setting::set(*emitter, pair);
    }
};

using Emitter = engine::ParticleEmitter;
using ZUBParticlePosVarTo = ParticleTo<EmitterPosVar>;
using ZUBGravityTo = ParticleTo<EmitterGravity>;
using ZUBParticleSpeedTo = ParticleTo<
    EmitterSetting<&Emitter::getSpeed, &Emitter::getSpeedVar, &Emitter::setSpeed, &Emitter::setSpeedVar>>;
using ZUBParticleLifeTo = ParticleTo<EmitterField<&Emitter::life>>;
using ZUBParticleStartSizeTo = ParticleTo<EmitterField<&Emitter::startSize>>;
using ZUBParticleEndSizeTo = ParticleTo<EmitterField<&Emitter::endSize>>;
using ZUBParticleStartSpinTo = ParticleTo<EmitterField<&Emitter::startSpin>>;
using ZUBParticleEndSpinTo = ParticleTo<EmitterField<&Emitter::endSpin>>;
using ZUBParticleAngleTo = ParticleTo<EmitterField<&Emitter::angle>>;
using ZUBParticleTangentialAccelTo =
    ParticleTo<EmitterSetting<&Emitter::getTangentialAccel, &Emitter::getTangentialAccelVar,
                              &Emitter::setTangentialAccel, &Emitter::setTangentialAccelVar>>;
using ZUBParticleRadialAccelTo =
    ParticleTo<EmitterSetting<&Emitter::getRadialAccel, &Emitter::getRadialAccelVar, &Emitter::setRadialAccel,
                              &Emitter::setRadialAccelVar>>;
using ZUBParticleStartRadiusTo =
    ParticleTo<EmitterSetting<&Emitter::getStartRadius, &Emitter::getStartRadiusVar, &Emitter::setStartRadius,
                              &Emitter::setStartRadiusVar>>;
using ZUBParticleEndRadiusTo = ParticleTo<EmitterSetting<&Emitter::getEndRadius, &Emitter::getEndRadiusVar,
                                                         &Emitter::setEndRadius, &Emitter::setEndRadiusVar>>;
using ZUBParticleRotatePerSecondTo =
    ParticleTo<EmitterSetting<&Emitter::getRotatePerSecond, &Emitter::getRotatePerSecondVar,
                              &Emitter::setRotatePerSecond, &Emitter::setRotatePerSecondVar>>;

}  // namespace lumora
