#pragma once
// Where new particles start, and in which direction.

#include "kparticle/Rand.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// z is the forward axis. Other types, up to 11, leave particles at the emitter.
enum ParticleSystemShapeType : int32_t {
    SphereVolume,
    SphereSurface,
    HemisphereVolume,
    HemisphereSurface,
    ConeBase,
    Box,
    ConeBaseRim = 7,
    ConeVolume,
    ConeSurface,
    CircleArc
};

class ShapeModule : public ParticleSystemModule {
public:
    ShapeModule() { enabled = true; }

    int32_t type = ConeBase;
    float radius = 1;
    float radiusThickness = 1;  // share of the radius, from the surface inwards
    float angle = 25;           // degrees
    float length = 5;
    float arc = 360;  // degrees
    bool burstSpread = false;
    float spreadSpaceThickness = 1;
    float boxX = 1, boxY = 1, boxZ = 1;
    bool randomDirection = false;
    Rand random;

    void Start(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
               ParticleSystemParticles& particles, const engine::Mat4& matrix, size_t first, float t);

    // Widens the box by the shape and by how far the start speeds, smallest and largest, reach.
    void CalculateProceduralBounds(engine::AABB& box, engine::Vec3 scale, engine::Vec2 speeds) const;

    void CheckConsistency();
    void AwakeFromLoad(const KParticleSystem* system, const ParticleSystemReadOnlyState& settings);
    void ResetSeed(const ParticleSystemReadOnlyState& settings);
    Rand& GetRandom() { return random; }

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(type, "type", 0);
        transfer.Transfer(radius, "radius", 0);
        transfer.Transfer(radiusThickness, "radiusThickness", 0);
        transfer.Transfer(angle, "angle", 0);
        transfer.Transfer(length, "length", 0);
        transfer.Transfer(boxX, "boxX", 0);
        transfer.Transfer(boxY, "boxY", 0);
        transfer.Transfer(boxZ, "boxZ", 0);
        transfer.Transfer(randomDirection, "randomDirection", 0);
    }
};

// Turns a place and a direction around the emitter, both returned as used, into those of particle `i`, which
// stands at the emitter and keeps its speed.
void EmitterStoreData(const engine::Mat4& matrix, engine::Vec3 scale, ParticleSystemParticles& particles,
                      size_t i, engine::Vec3& position, engine::Vec3& direction, Rand& random,
                      bool randomize);

}  // namespace KQV
