#pragma once
// Advances all particle systems, once in every frame.

#include <cstddef>
#include <vector>

namespace KQV {

class KParticleSystem;

// A listed system knows its place in the list. The order means nothing.
class ParticleSystemManager {
public:
    ParticleSystemManager();
    ~ParticleSystemManager();
    ParticleSystemManager(const ParticleSystemManager&) = delete;
    ParticleSystemManager& operator=(const ParticleSystemManager&) = delete;

    void Add(KParticleSystem* system);
    void Remove(KParticleSystem* system);

    std::vector<KParticleSystem*> systems;
    bool jobsPending = false;  // the frame has begun, and its last pass has not run
};

extern ParticleSystemManager gParticleSystemManager;

}  // namespace KQV
