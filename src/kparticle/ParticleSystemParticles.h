#pragma once

#include <cstdint>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "kparticle/ParticleArray.h"

namespace KQV {

// All values of a single particle.
struct ParticleSystemParticle {
    engine::Vec3 position{}, velocity{}, animatedVelocity{}, axisOfRotation{};
    float rotation = 0, rotationalSpeed = 0, size = 0;
    engine::Color4 color{};
    uint32_t randomSeed = 0;
    float lifetime = 0, startLifetime = 0;
    float emitAccumulator0 = 0, emitAccumulator1 = 0;

    // Returns how much of the life has passed: 0 at birth, 1 at death.
    float NormalizedAge() const {
        return startLifetime != 0 ? (startLifetime - lifetime) / startLifetime : 0;
    }
};

struct ParticleCollisionEvent {
    engine::Vec3 intersection, normal, velocity;
    int32_t collider = 0, rigidBody = 0;
};

// A set of particles, in no particular order. The particle with index i has its values at index i of each
// array. Some arrays are only used if needed; operations leave the unused ones unchanged.
class ParticleSystemParticles {
public:
    static constexpr int maxEmitAccumulators = 2;

    // Positions and velocities are in the node's space when the particles move with the node, else in the
    // world.
    ParticleArray<engine::Vec3> position;
    ParticleArray<engine::Vec3> velocity;
    ParticleArray<engine::Vec3> animatedVelocity;  // added to `velocity` in the present step only
    ParticleArray<engine::Vec3> axisOfRotation;    // used only if usesAxisOfRotation is set
    ParticleArray<float> rotation;                 // in degrees
    ParticleArray<float> rotationalSpeed;  // degrees per second; used only if usesRotationalSpeed is set
    ParticleArray<float> size;
    ParticleArray<engine::Color4> color;
    ParticleArray<uint32_t> randomSeed;
    ParticleArray<float> lifetime;  // seconds left to live
    ParticleArray<float> startLifetime;
    // For each sub-emitter, the fraction of a new particle that is left over from the last step. Only the
    // first numEmitAccumulators arrays are used.
    ParticleArray<float> emitAccumulator[maxEmitAccumulators];

    bool usesAxisOfRotation = false;
    bool usesRotationalSpeed = false;
    bool usesCollisionEvents = false;
    int numEmitAccumulators = 0;

    size_t array_size() const { return position.size(); }
    void array_resize(size_t size);
    void element_swap(size_t i, size_t j);
    void element_assign(size_t to, size_t from);

    // Copies the particles of another set, but only the attributes for which this set uses an array.
    void array_assign(const ParticleSystemParticles& other);

    // Replaces the particles by `count` others, whose values lie in `block`, one used array after the other.
    // The block has at least count × GetParticleSize() bytes and still belongs to the caller.
    void array_assign_external(void* block, int count);
    static constexpr size_t GetParticleSize() { return 84; }

    // Copies all particles of `source` into this set, from index `at` on. This set must already have room for
    // them.
    void array_merge_preallocated(const ParticleSystemParticles& source, size_t at, bool withAxis,
                                  bool withAccumulators);

    // Mixes the positions, velocities, rotations and lifetimes of two sets: `t` 0 gives those of `a`, 1 those
    // of `b`. The other arrays of `out` get no new values.
    static void array_lerp(ParticleSystemParticles& out, const ParticleSystemParticles& a,
                           const ParticleSystemParticles& b, float t);

    // SetUsesAxisOfRotation and SetUsesRotationalSpeed let the set use the optional array of that name. All
    // values of the array are reset, even if it was used already.
    void SetUsesAxisOfRotation();
    void SetUsesRotationalSpeed();
    void SetUsesEmitAccumulator(int count);  // uses `count` accumulators, at most maxEmitAccumulators
    void SetUsesCollisionEvents(bool uses) { usesCollisionEvents = uses; }
    bool GetUsesCollisionEvents() const { return usesCollisionEvents; }

    void AddParticle(const ParticleSystemParticle& particle);
    void CopyFromArrayAOS(const ParticleSystemParticle* particles, int count);
    void CopyToArrayAOS(ParticleSystemParticle* particles, int count) const;

    // Returns how much of the life has passed: 0 at birth, 1 at death.
    float NormalizedAge(size_t i) const {
        return startLifetime[i] != 0 ? (startLifetime[i] - lifetime[i]) / startLifetime[i] : 0;
    }

private:
    // Which of the optional arrays are used.
    struct Extras {
        bool rotationalSpeed, axisOfRotation;
        int emitAccumulators;
    };
    Extras getExtras() const { return {usesRotationalSpeed, usesAxisOfRotation, numEmitAccumulators}; }

    template <class Visitor>
    static void forEachArray(const Extras& extras, Visitor&& visit);
};

}  // namespace KQV
