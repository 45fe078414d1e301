#pragma once
// Advances all particle systems, once in every frame.

#include <cstddef>
#include <vector>

namespace KQV {

class KParticleSystem;

// Lists the particle systems that are advanced in every frame. Each system knows its index in the list. The
// order of the list has no meaning.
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
