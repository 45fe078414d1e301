#pragma once
// Particles, and the emitter that they belong to, for tests of modules.

#include <gtest/gtest.h>

#include <cmath>

#include "kparticle/ParticleSystemParticles.h"
#include "kparticle/ParticleSystemState.h"
#include "kparticle/curves/MinMaxCurve.h"

struct Emitter {
    KQV::ParticleSystemReadOnlyState settings;
    KQV::ParticleSystemState state{nullptr};
    KQV::ParticleSystemParticles particles;

    // In world space, unscaled. The particles are half through a life of 2 seconds.
    explicit Emitter(size_t count = 1) {
        settings.moveWithTransform = false;
        settings.globalScale = {1, 1, 1};
        particles.SetUsesRotationalSpeed();
        for (uint32_t i = 0; i < count; i++)
            particles.AddParticle({.size = 1,
                                   .color = engine::Color4::white,
                                   .randomSeed = i * 7919,
                                   .lifetime = 1,
                                   .startLifetime = 2});
    }

    // Turns the emitter about the z axis, counter-clockwise.
    void turn(float degrees) {
        const float half = degrees * 0.017453292f / 2;
        state.localToWorld.SetTR({}, {0, 0, std::sin(half), std::cos(half)});
    }
};

inline void expectNear(engine::Vec3 actual, engine::Vec3 expected, float tolerance = 1e-4f) {
    EXPECT_NEAR(actual.x, expected.x, tolerance);
    EXPECT_NEAR(actual.y, expected.y, tolerance);
    EXPECT_NEAR(actual.z, expected.z, tolerance);
}

// From one value at birth to another at death.
inline KQV::MinMaxCurve makeRamp(float from, float to) {
    KQV::MinMaxCurve curve;
    curve.minMaxState = KQV::Curve;
    auto& keys = curve.curves.max.m_Curve;
    keys = {{0, from}, {1, to}};
    keys[0].outSlope = keys[1].inSlope = to - from;
    curve.Rebuild();
    return curve;
}

inline KQV::MinMaxCurve makeConstant(float value) {
    KQV::MinMaxCurve curve;
    curve.scalar = value;
    curve.Rebuild();
    return curve;
}

inline KQV::MinMaxCurve makeBetween(float min, float max) {
    KQV::MinMaxCurve curve;
    curve.minMaxState = KQV::TwoScalars;
    curve.curves.max.m_Curve = {{0, max}};
    curve.curves.min.m_Curve = {{0, min}};
    curve.Rebuild();
    return curve;
}
