#pragma once
// Actions that gradually change a property of a node, in addition to the engine's own. An action does nothing
// if the node is not of the class that has the property.

#include <vector>

#include "engine/actions/Moves.h"
#include "engine_ext/CCBActions.h"

namespace lumora {

using ZUBRotateTo = engine::RotateTo;
using ZUBRotateXTo = engine::RotateXTo;
using ZUBRotateYTo = engine::RotateYTo;
using ZUBFrameIndexTo = CCBFrameIndexTo;

// Changes the polygon of a clipping node: each corner moves from its place in `from` to its place in `to`.
// Corners that `to` does not have stay where they are.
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

// ---- Particles

using ZUBParticlePosVarTo = ParticleTo<emitter_settings::PosVar>;
using ZUBGravityTo = ParticleTo<emitter_settings::Gravity>;
using ZUBParticleSpeedTo = ParticleTo<emitter_settings::Speed>;
using ZUBParticleLifeTo = ParticleTo<emitter_settings::Life>;
using ZUBParticleStartSizeTo = ParticleTo<emitter_settings::StartSize>;
using ZUBParticleEndSizeTo = ParticleTo<emitter_settings::EndSize>;
using ZUBParticleStartSpinTo = ParticleTo<emitter_settings::StartSpin>;
using ZUBParticleEndSpinTo = ParticleTo<emitter_settings::EndSpin>;
using ZUBParticleAngleTo = ParticleTo<emitter_settings::Angle>;
using ZUBParticleTangentialAccelTo = ParticleTo<emitter_settings::TangentialAccel>;
using ZUBParticleRadialAccelTo = ParticleTo<emitter_settings::RadialAccel>;
using ZUBParticleStartRadiusTo = ParticleTo<emitter_settings::StartRadius>;
using ZUBParticleEndRadiusTo = ParticleTo<emitter_settings::EndRadius>;
using ZUBParticleRotatePerSecondTo = ParticleTo<emitter_settings::RotatePerSecond>;

}  // namespace lumora
