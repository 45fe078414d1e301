#pragma once

#include "kparticle/curves/MinMaxCurve.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// Slows particles down: a limit on their speed, and drag.
class ClampVelocityModule : public ParticleSystemModule {
public:
    MinMaxCurve x, y, z;    // limits along the axes, used if separateAxis is set
    MinMaxCurve magnitude;  // limit on the whole speed, used if separateAxis is not set
    MinMaxCurve drag;
    bool inWorldSpace = false;
    bool separateAxis = false;
    bool multiplyDragByParticleSize = false;
    bool multiplyDragByParticleVelocity = false;
    float dampen = 1;  // share of the speed above the limit that is lost in 1/30 s

    void Update(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
                ParticleSystemParticles& particles, size_t first, size_t end, float dt);
    void CheckConsistency();

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(x, "x");
        transfer.Transfer(y, "y");
        transfer.Transfer(z, "z");
        transfer.Transfer(magnitude, "magnitude");
        transfer.Transfer(separateAxis, "separateAxis");
        transfer.Transfer(inWorldSpace, "inWorldSpace");
        transfer.Transfer(multiplyDragByParticleSize, "multiplyDragByParticleSize");
        transfer.Transfer(multiplyDragByParticleVelocity, "multiplyDragByParticleVelocity");
        transfer.Transfer(dampen, "dampen");
        transfer.Transfer(drag, "drag");
    }

private:
    // Slows down particles that are faster than the limit along an axis. They lose `share` of the speed above
    // the limit.
    void LimitAxes(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
                   ParticleSystemParticles& particles, size_t first, size_t end, float share) const;
    void LimitMagnitude(const ParticleSystemReadOnlyState& settings, ParticleSystemParticles& particles,
                        size_t first, size_t end, float share) const;
    void ApplyDrag(ParticleSystemParticles& particles, size_t first, size_t end, float dt) const;
};

}  // namespace KQV
