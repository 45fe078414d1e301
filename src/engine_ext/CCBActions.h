#pragma once
// What timelines of older scene files change beyond the engine's own properties.

#include "engine/particles/ParticleSystem.h"
#include "engine_ext/ParticleTo.h"

// Goes through the pictures of a frame sprite, from one number to another. On other nodes nothing happens.
class CCBFrameIndexTo : public engine::IntervalAction {
public:
    static CCBFrameIndexTo* create(float seconds, int from, int to) {
        return engine::createObject<CCBFrameIndexTo>(seconds, from, to);
    }
    bool init(float seconds, int from, int to);

    CCBFrameIndexTo* clone() const override { return create(getDuration(), from_, to_); }
    void update(float t) override;

private:
    int from_ = 0, to_ = 0;
};

// Only the engine's own kind of particle node, and what derives from it.
template <class Setting>
using CCBParticleTo = ParticleTo<Setting, engine::ParticleSystem>;

using CCBParticlePosVarTo = CCBParticleTo<emitter_settings::PosVar>;
using CCBGravityTo = CCBParticleTo<emitter_settings::Gravity>;
using CCBParticleSpeedTo = CCBParticleTo<emitter_settings::Speed>;
using CCBParticleLifeTo = CCBParticleTo<emitter_settings::Life>;
using CCBParticleStartSizeTo = CCBParticleTo<emitter_settings::StartSize>;
using CCBParticleEndSizeTo = CCBParticleTo<emitter_settings::EndSize>;
using CCBParticleStartSpinTo = CCBParticleTo<emitter_settings::StartSpin>;
using CCBParticleEndSpinTo = CCBParticleTo<emitter_settings::EndSpin>;
using CCBParticleAngleTo = CCBParticleTo<emitter_settings::Angle>;
using CCBParticleTangentialAccelTo = CCBParticleTo<emitter_settings::TangentialAccel>;
using CCBParticleRadialAccelTo = CCBParticleTo<emitter_settings::RadialAccel>;
using CCBParticleStartRadiusTo = CCBParticleTo<emitter_settings::StartRadius>;
using CCBParticleEndRadiusTo = CCBParticleTo<emitter_settings::EndRadius>;
using CCBParticleRotatePerSecondTo = CCBParticleTo<emitter_settings::RotatePerSecond>;
