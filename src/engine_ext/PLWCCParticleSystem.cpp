#include "engine_ext/PLWCCParticleSystem.h"

engine::ParticleStage& PLWCCParticleSystem::stage() {
    static auto* const stage = new engine::ParticleStage;  // systems may outlive static objects
    return *stage;
}
