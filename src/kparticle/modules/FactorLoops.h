/*
 * Chooses the way of evaluation once, before the loop, and then runs a loop made for it. Each
 * random number comes from the particle's seed plus an offset, so it stays the same from step to
 * step. Results are multiplied into the existing values, so several modules can act on the same
 * array in turn.
 */
#pragma once
// Loops that multiply the colours or sizes of particles by a gradient or curve. `timeOf` tells at which time
// the gradient or curve is read for a particle.

#include "kparticle/ParticleSystemParticles.h"
#include "kparticle/Rand.h"
#include "kparticle/curves/Gradient.h"
#include "kparticle/curves/MinMaxCurve.h"

namespace KQV {

// `colors` is indexed like the particles, not from `first`, so it must reach up to `end`.
template <class TimeOf>
void MultiplyColors(const MinMaxGradient& gradient, const ParticleSystemParticles& particles,
                    engine::Color4* colors, size_t first, size_t end, uint32_t seedOffset, TimeOf timeOf) {
    const auto multiplyAll = [&](auto colorAt) {
        for (size_t i = first; i < end; i++) {
            const uint32_t random = Rand::ToByte(Rand(particles.randomSeed[i] + seedOffset).Get());
            colors[i] = MultiplyColors(colors[i], colorAt(timeOf(i), random));
        }
    };
    // The lambdas below hold this by reference, so it must be filled before the loops run.
    OptimizedMinMaxGradient optimized;
    gradient.InitializeOptimized(optimized);
    switch (GetEvalMode(gradient)) {
        case EvalOptimizedGradient:
            return multiplyAll([&](float t, uint32_t) { return optimized.max.Evaluate(t); });
        case EvalOptimizedTwoGradients:
            return multiplyAll(
                [&](float t, uint32_t random) { return EvaluateRandomGradient(optimized, t, random); });
        case EvalGeneral:
            return multiplyAll([&](float t, uint32_t random) { return Evaluate(gradient, t, random); });
    }
}

template <class TimeOf>
void MultiplySizes(const MinMaxCurve& curve, const ParticleSystemParticles& particles, float* sizes,
                   size_t first, size_t end, uint32_t seedOffset, TimeOf timeOf) {
    WithEvalMode(GetEvalMode(curve), [&]<ParticleSystemCurveEvalMode mode> {
        for (size_t i = first; i < end; i++) {
            const float random = Rand(particles.randomSeed[i] + seedOffset).GetFloat();
            // Negative curve values count as 0, so a size cannot change its sign: size 2 with -0.5
            // gives 0.
            sizes[i] *= std::max(0.f, Evaluate<mode>(curve, timeOf(i), random));
        }
    });
}

// Adds no offset to `seed`. To match MultiplySizes, the caller must pass the particle's seed with
// the offset already added.
inline void MultiplySize(const MinMaxCurve& curve, float time, uint32_t seed, float& size) {
    WithEvalMode(GetEvalMode(curve), [&]<ParticleSystemCurveEvalMode mode> {
        size *= std::max(0.f, Evaluate<mode>(curve, time, Rand(seed).GetFloat()));
    });
}

}  // namespace KQV
