/*
 * Adds radial or directional forces to the velocities of a range of particles. The free functions
 * do this from their arguments alone, while the module's own Update leaves particles as they are.
 */
#include "kparticle/modules/ExternalForcesModule.h"

#include <algorithm>

#include "kparticle/VectorMath.h"

namespace KQV {

// Does nothing, because the game has no sources of force.
void ExternalForcesModule::AllocateAndCache(const ParticleSystemReadOnlyState& /*settings*/,
                                            ParticleSystemState& /*state*/) {}

void ExternalForcesModule::FreeCache(ParticleSystemState& state) {
    state.externalForces = {};
}

void ExternalForcesModule::Update(const ParticleSystemReadOnlyState& /*settings*/,
                                  const ParticleSystemState& /*state*/,
                                  ParticleSystemParticles& /*particles*/, size_t /*first*/, size_t /*end*/,
                                  float /*dt*/) {}

void ApplyRadialForce(ParticleSystemParticles& particles, size_t first, size_t end, engine::Vec3 centre,
                      float radius, float strength, float dt) {
    // Also keeps the division below from having a zero divisor; a NaN radius ends here, too.
    if (!(radius > 0)) return;
    for (size_t i = first; i < end; i++) {
        const engine::Vec3 way = centre - particles.position[i];
        // At half the radius the share is 0.5 and the force 1 - 0.25 = 0.75 of `strength`. Without
        // the cap at 1, particles beyond the radius would be pushed away.
        const float share = std::min(way.length() / radius, 1.f);
        particles.velocity[i] += NormalizeSafe(way) * (strength * (1 - share * share) * dt);
    }
}

void ApplyDirectionalForce(ParticleSystemParticles& particles, size_t first, size_t end,
                           engine::Vec3 /*position*/, engine::Vec3 direction, float /*radius*/,
                           float strength, float dt) {
    // Position and radius play no part, and `direction` is not normalized, so its length scales
    // the force.
    for (size_t i = first; i < end; i++) particles.velocity[i] += direction * (strength * dt);
}

}  // namespace KQV
