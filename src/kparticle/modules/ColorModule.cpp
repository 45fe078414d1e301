/*
 * Multiplies the colours of particles by a gradient that is read at their normalized age, for a
 * range or a single particle.
 */
#include "kparticle/modules/ColorModule.h"

#include "kparticle/modules/FactorLoops.h"

namespace KQV {

void ColorModule::Update(const ParticleSystemParticles& particles, engine::Color4* colors, size_t first,
                         size_t end) {
    MultiplyColors(gradient, particles, colors, first, end, seedOffset,
                   [&](size_t i) { return particles.NormalizedAge(i); });
}

void ColorModule::UpdateSingle(const ParticleSystemParticle& particle, engine::Color4& color) const {
    // Same seed and offset as in Update, so both paths give a particle the same random byte.
    const uint32_t random = Rand::ToByte(Rand(particle.randomSeed + seedOffset).Get());
    color = MultiplyColors(color, Evaluate(gradient, particle.NormalizedAge(), random));
}

}  // namespace KQV
