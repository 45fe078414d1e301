#pragma once

#include "kparticle/Rand.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// The shape in which particles start; its z axis points forwards. With a number that is not listed here,
// particles start at the emitter itself.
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

// Where new particles start, and in which direction.
class ShapeModule : public ParticleSystemModule {
public:
    ShapeModule() { enabled = true; }

    int32_t type = ConeBase;
    float radius = 1;
    // The share of the radius in which particles start, counted from the edge: 1 means the whole radius, 0
    // only the edge itself.
    float radiusThickness = 1;
    float angle = 25;  // degrees between the axis and the side of a cone
    float length = 5;
    float arc = 360;  // the part of the circle in which particles start, in degrees
    bool burstSpread = false;
    float spreadSpaceThickness = 1;
    float boxX = 1, boxY = 1, boxZ = 1;
    bool randomDirection = false;
    Rand random;

    void Start(const ParticleSystemReadOnlyState& settings, const ParticleSystemState& state,
               ParticleSystemParticles& particles, const engine::Mat4& matrix, size_t first, float t);

    // Sets `box` to the box that particles of this shape can reach. `speeds` tells how far they fly in their
    // lives, at the smallest and at the largest start speed.
    void CalculateProceduralBounds(engine::AABB& box, engine::Vec3 scale, engine::Vec2 speeds) const;

    void CheckConsistency();
    void AwakeFromLoad(const KParticleSystem* system, const ParticleSystemReadOnlyState& settings);
    void ResetSeed(const ParticleSystemReadOnlyState& settings);
    Rand& GetRandom() { return random; }

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(type, "type");
        transfer.Transfer(radius, "radius");
        transfer.Transfer(radiusThickness, "radiusThickness");
        transfer.Transfer(angle, "angle");
        transfer.Transfer(length, "length");
        transfer.Transfer(boxX, "boxX");
        transfer.Transfer(boxY, "boxY");
        transfer.Transfer(boxZ, "boxZ");
        transfer.Transfer(randomDirection, "randomDirection");
    }
};

// Moves particle `i` from the emitter to `position` and lets it fly in `direction`, at the speed that it has.
// With `randomize` the direction is random. `position` and `direction` are relative to the emitter, which is
// rotated by `matrix` and scaled by `scale`. The function changes both vectors: do not use them afterwards.
void EmitterStoreData(const engine::Mat4& matrix, engine::Vec3 scale, ParticleSystemParticles& particles,
                      size_t i, engine::Vec3& position, engine::Vec3& direction, Rand& random,
                      bool randomize);

}  // namespace KQV
