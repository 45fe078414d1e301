#include "engine_ext/PLWCCParticleSystem.h"

#include "engine/services/Log.h"

engine::ParticleStage& PLWCCParticleSystem::stage() {
    static auto* const stage = new engine::ParticleStage;  // systems may outlive static objects
    return *stage;
}

std::string PLWCCParticleSystemQuad::getDescription() const {
    return engine::format("<PLWCCParticleSystemQuad | Tag = %d, Total Particles = %d>", getTag(),
                          getTotalParticles());
}
