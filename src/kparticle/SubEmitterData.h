#pragma once
// What a system needs to make its child systems emit.

#include <cstdint>
#include <limits>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "kparticle/ParticleSystemParticles.h"
#include "kparticle/modules/EmissionData.h"

namespace KQV {

class KParticleSystem;

// When a sub-emitter emits at a particle of its parent. `Birth`: while the particle lives, within the
// sub-emitter's own start delay and duration. `Collision`: when the particle hits something. `Death`: when
// the particle dies.
enum ParticleSystemSubType : int32_t { Birth, Collision, Death };

enum ParticleSystemEmitMode { EmitModeDirect, EmitModeStaging };

// What a new particle takes over from the parent's particle. The default values change nothing.
struct SubEmitterInheritValues {
    engine::Color4 color{255, 255, 255, 255};
    float size = 1;
    float rotation = 0;
    engine::Vec3 axisOfRotation{0, 0, 1};
    float lifetime = 1;
    float duration = std::numeric_limits<float>::infinity();
};

// What a parent system knows of one of its sub-emitters during a frame.
struct ParticleSystemSubEmitterData {
    ParticleSystemEmissionData emissionData;
    float startDelay = 0;
    float activeLength = 0;
    uint32_t inheritFlags = 0;
    KParticleSystem* emitter = nullptr;
};

struct SubEmitterEmitCommand {
    ParticleSystemEmissionState emissionState;
    engine::Vec3 position, velocity;
    SubEmitterInheritValues inheritValues;
    ParticleSystemSubType subType = Birth;
    int32_t subIndex = 0;
    int32_t amount = 0;
    int32_t numContinuous = 0;
    float dt = 0;
    float t = 0;
    float timeAlive = 0;  // seconds since this emission was recorded
};

struct ParticleSystemSubEmitCmdBuffer {
    std::vector<SubEmitterEmitCommand> commands;
    size_t capacity = 0;  // highest number of commands; further commands are dropped

    bool isFull() const { return commands.size() >= capacity; }
    void AddCommand(const ParticleSystemEmissionState& emissionState, engine::Vec3 position,
                    engine::Vec3 velocity, const SubEmitterInheritValues& inheritValues,
                    ParticleSystemSubType subType, int subIndex, int amount, int numContinuous, float t,
                    float dt);
};

}  // namespace KQV
