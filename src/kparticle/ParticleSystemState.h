#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Geometry.h"
#include "kparticle/SubEmitterData.h"

namespace engine {
class Node;
}

namespace KQV {

class KParticleSystem;

// The simulation advances by at most this many seconds at a time.
constexpr float longestStep = 0.03f;

// General settings of a particle system.
struct ParticleSystemReadOnlyState {
    // What enlarges the effect: the scales of its node and of all nodes above, only that of its node, or
    // none.
    enum ScalingMode { Hierarchy, Local, None };

    float lengthInSec = 5;  // how long a cycle lasts, in seconds
    float startDelay = 0;
    float speed = 1;
    uint32_t randomSeed = 0;  // seed for random numbers; 0: a new one at each AwakeFromLoad
    bool looping = true;
    bool prewarm = false;  // whether the system starts at once, without `startDelay`
    int32_t scalingMode = Hierarchy;
    bool playOnAwake = true;
    // If true, particles move with the node; if false, they stay where they are in the world.
    bool moveWithTransform = true;
    float renderScale = 1;
    engine::Vec3 globalScale;  // by how much the effect is enlarged; positive also if it is mirrored

    void CheckConsistency();
    float GetRenderScale() const;
    void SetGlobalScale(const engine::Node* node, const engine::Mat4& world);

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer);
};

// Data of one emission, from which its particles can be calculated again at any age.
struct ParticleSystemEmitReplay {
    float t = 0;
    float aliveTime = 0;
    float accumulator = 0;
    float spacingTime = 0;
    int32_t emitCount = 0;
    uint64_t numContinuous = 0;
    uint32_t randomSeed = 0;
};

// A source of force for the external-forces module. The game has none.
struct ParticleSystemForceSource {
    engine::Vec3 position, direction;
    float values[4] = {};
};

// The data that a particle system keeps while it runs.
struct ParticleSystemState {
    explicit ParticleSystemState(KParticleSystem* owner) : owner(owner) {}

    KParticleSystem* owner;
    float accumulatedDt = 0;  // seconds still to be simulated, multiplied by the system's speed
    float delayRemaining = 0;
    bool playing = false;
    bool needRestart = true;
    bool stopEmitting = false;
    bool isSubEmitter = false;
    bool deferSubEmits = false;
    bool supportsProcedural = true;
    bool proceduralBlocked = false;
    bool culled = false;
    bool isFollowed = false;  // whether `localToWorld` is from the frame before, and not older
    int32_t cycleCount = 0;
    engine::Mat4 localToWorld, worldToLocal;  // the node's matrices without its scale, perhaps mirrored
    engine::Vec3 emitterVelocity;  // way of the node per simulated second; 0 if particles move with the node
    engine::Vec3 emitterScale{1, 1, 1};
    engine::AABB bounds;
    float time = 0;  // seconds since the cycle began

    std::vector<ParticleSystemSubEmitterData> birthSubEmitters, collisionSubEmitters, deathSubEmitters;
    std::vector<ParticleSystemForceSource> externalForces;  // sources of force in this frame
    std::vector<ParticleCollisionEvent> collisions;         // collisions in this frame
    ParticleSystemSubEmitCmdBuffer subEmitCommands;
    std::vector<ParticleSystemEmitReplay> emitReplay;
    ParticleSystemEmissionState emissionState;

    void Tick(const ParticleSystemReadOnlyState& settings, float dt);
    void ClearSubEmitters();
    void ClearSubEmitterCommandBuffer();  // clears the recorded commands and the lists of sub-emitters

    // Does nothing: what changes while a system runs is not saved.
    template <class TransferFunction>
    void Transfer(TransferFunction& /*transfer*/) {}
};

}  // namespace KQV
