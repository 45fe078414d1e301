#include "engine/particles/ParticleSystem.h"

#include "engine/base/EngineConfig.h"
#include "engine/services/Log.h"

namespace engine {

// Returns what all systems of this class share. It is never destroyed: pooled systems may still be destroyed
// while the process ends.
ParticleStage& ParticleSystem::stage() {
    static auto& stage = *new ParticleStage;
    return stage;
}

void ParticleSystem::resetSystem() {
    ParticleEmitter::resetSystem();
    dropParticles(particleCount_);
}

bool ParticleSystem::restartsWhenShown() const {
    return EngineConfig::getParticleVisibleReset();
}

std::string ParticleSystemQuad::getDescription() const {
    return format("<ParticleSystemQuad | Tag = %d, Total Particles = %d>", getTag(), getTotalParticles());
}

}  // namespace engine
