#include "kparticle/ParticleSystemManager.h"

#include "engine/scene/scheduler.h"
#include "kparticle/KParticleSystem.h"

using namespace engine;

namespace KQV {

namespace {

constexpr const char* timerKey = "ParticleSystemManager_update";

}  // namespace

ParticleSystemManager gParticleSystemManager;

ParticleSystemManager::ParticleSystemManager() {
    systems.reserve(32);
    // Timers run after the updates of nodes, so the systems already know where their nodes are in this frame.
    scheduler().schedule(
        [](float) {
            KParticleSystem::BeginUpdateAll();
            KParticleSystem::EndUpdateAll();
        },
        this, 0, false, timerKey);
}

// Takes the systems off the list, because they may outlive the manager while the process ends.
ParticleSystemManager::~ParticleSystemManager() {
    scheduler().unschedule(timerKey, this);
    for (KParticleSystem* system : systems) system->managerIndex = -1;
}

void ParticleSystemManager::Add(KParticleSystem* system) {
    if (system->managerIndex >= 0) return;
    system->managerIndex = static_cast<int>(systems.size());
    systems.push_back(system);
}

void ParticleSystemManager::Remove(KParticleSystem* system) {
    if (system->managerIndex < 0) return;
    systems.back()->managerIndex = system->managerIndex;
    systems[static_cast<size_t>(system->managerIndex)] = systems.back();
    systems.pop_back();
    system->managerIndex = -1;
}

}  // namespace KQV
