#include "engine_ext/PLWCCParticleSystem.h"

#include "engine/services/Log.h"

engine::ParticleStage& PLWCCParticleSystem::stage() {
    // The list of running systems is never destroyed, because systems may outlive static objects.
    static auto* const stage = new engine::ParticleStage;
    return *stage;
}

std::string PLWCCParticleSystemQuad::getDescription() const {
    return engine::format("<PLWCCParticleSystemQuad | Tag = %d, Total Particles = %d>", getTag(),
                          getTotalParticles());
}
