#pragma once
// A set of particles, one array for each attribute. The order of particles means nothing.

#include <cstdint>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "kparticle/ParticleArray.h"

namespace KQV {

// One particle by itself.
struct ParticleSystemParticle {
    engine::Vec3 position{}, velocity{}, animatedVelocity{}, axisOfRotation{};
    float rotation = 0, rotationalSpeed = 0, size = 0;
    engine::Color4 color{};
    uint32_t randomSeed = 0;
    float lifetime = 0, startLifetime = 0;
    float emitAccumulator0 = 0, emitAccumulator1 = 0;

    // 0 at birth, 1 at death.
    float NormalizedAge() const {
        return startLifetime != 0 ? (startLifetime - lifetime) / startLifetime : 0;
    }
};

struct ParticleCollisionEvent {
    engine::Vec3 intersection, normal, velocity;
    int32_t collider = 0, rigidBody = 0;
};

// Arrays that are not in use are empty, and no operation touches them.
class ParticleSystemParticles {
public:
    static constexpr int maxEmitAccumulators = 2;

    // In the node's space when the system moves with its node, else in the world.
    ParticleArray<engine::Vec3> position;
    ParticleArray<engine::Vec3> velocity;
    ParticleArray<engine::Vec3> animatedVelocity;  // on top of the velocity, for one step
    ParticleArray<engine::Vec3> axisOfRotation;    // while usesAxisOfRotation
    ParticleArray<float> rotation;                 // degrees
    ParticleArray<float> rotationalSpeed;          // degrees a second, while usesRotationalSpeed
    ParticleArray<float> size;
    ParticleArray<engine::Color4> color;
    ParticleArray<uint32_t> randomSeed;
    ParticleArray<float> lifetime;  // what is left, in seconds
    ParticleArray<float> startLifetime;
    // What each sub-emitter owes from the last step; the first numEmitAccumulators are in use.
    ParticleArray<float> emitAccumulator[maxEmitAccumulators];

    bool usesAxisOfRotation = false;
    bool usesRotationalSpeed = false;
    bool usesCollisionEvents = false;
    int numEmitAccumulators = 0;

    size_t array_size() const { return position.size(); }
    void array_resize(size_t size);
    void element_swap(size_t i, size_t j);
    void element_assign(size_t to, size_t from);

    // Copies the arrays that this set has in use.
    void array_assign(const ParticleSystemParticles& other);

    // Every array in use becomes a window into a block of at least count × GetParticleSize() bytes.
    void array_assign_external(void* block, int count);
    static constexpr size_t GetParticleSize() { return 84; }

    // Copies all of `source` to `at` and onwards, where this set already has room.
    void array_merge_preallocated(const ParticleSystemParticles& source, size_t at, bool withAxis,
                                  bool withAccumulators);

    // Places, speeds, turns and lifetimes between two sets; the other arrays of `out` are left alone.
    static void array_lerp(ParticleSystemParticles& out, const ParticleSystemParticles& a,
                           const ParticleSystemParticles& b, float t);

    // Each sets its array anew, also when it was in use.
    void SetUsesAxisOfRotation();
    void SetUsesRotationalSpeed();
    void SetUsesEmitAccumulator(int count);  // at most maxEmitAccumulators
    void SetUsesCollisionEvents(bool uses) { usesCollisionEvents = uses; }
    bool GetUsesCollisionEvents() const { return usesCollisionEvents; }

    void AddParticle(const ParticleSystemParticle& particle);
    void CopyFromArrayAOS(const ParticleSystemParticle* particles, int count);
    void CopyToArrayAOS(ParticleSystemParticle* particles, int count) const;

    // 0 at birth, 1 at death.
    float NormalizedAge(size_t i) const {
        return startLifetime[i] != 0 ? (startLifetime[i] - lifetime[i]) / startLifetime[i] : 0;
    }

private:
    // The arrays that not every set has in use.
    struct Extras {
        bool rotationalSpeed, axisOfRotation;
        int emitAccumulators;
    };
    Extras getExtras() const { return {usesRotationalSpeed, usesAxisOfRotation, numEmitAccumulators}; }

    template <class Visitor>
    static void forEachArray(const Extras& extras, Visitor&& visit);
};

}  // namespace KQV
