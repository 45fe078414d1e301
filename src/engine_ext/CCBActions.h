#pragma once
// Actions with which the timelines of older scene files change the picture of a sprite or the settings of
// particles.

#include "engine/particles/ParticleSystem.h"
#include "engine_ext/ParticleTo.h"

// Shows the pictures of a WqFrameActionSprite one after the other, from index `from` to index `to`. Does
// nothing on other nodes.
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

// Changes a setting of an engine::ParticleSystem, or of a node derived from it. Does nothing on other nodes.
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
