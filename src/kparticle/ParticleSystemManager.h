#pragma once

#include <cstddef>
#include <vector>

namespace KQV {

class KParticleSystem;

// Advances all particle systems, once in every frame. Each system knows its index in the list, whose order
// has no meaning.
class ParticleSystemManager {
public:
    ParticleSystemManager();
    ~ParticleSystemManager();
    ParticleSystemManager(const ParticleSystemManager&) = delete;
    ParticleSystemManager& operator=(const ParticleSystemManager&) = delete;

    void Add(KParticleSystem* system);
    void Remove(KParticleSystem* system);

    std::vector<KParticleSystem*> systems;
    bool jobsPending = false;  // whether Update2 must still be called in this frame
};

extern ParticleSystemManager gParticleSystemManager;

}  // namespace KQV
