/*
 * Scales sizes by a curve over the normalized age, for a range or a single particle. Both ways use
 * the same seed offset, so their random numbers match.
 */
#include "kparticle/modules/SizeModule.h"

#include "kparticle/modules/FactorLoops.h"

namespace KQV {

void SizeModule::Update(const ParticleSystemParticles& particles, float* sizes, size_t first, size_t end) {
    MultiplySizes(curve, particles, sizes, first, end, seedOffset,
                  [&](size_t i) { return particles.NormalizedAge(i); });
}

void SizeModule::UpdateSingle(const ParticleSystemParticle& particle, bool /*unused*/, float& size) const {
    MultiplySize(curve, particle.NormalizedAge(), particle.randomSeed + seedOffset, size);
}

}  // namespace KQV
