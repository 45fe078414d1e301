#include "kparticle/modules/EmissionModule.h"

#include <algorithm>

#include "kparticle/VectorMath.h"

namespace KQV {

namespace {

// Returns the number of particles in all bursts after `from` and up to `to`.
uint64_t countBursts(const ParticleSystemEmissionData& data, float from, float to) {
    uint64_t count = 0;
    for (int i = 0; i < std::min<int>(data.m_BurstCount, data.maxBursts); i++)
        if (from < data.burstTimes[i] && data.burstTimes[i] <= to) count += data.burstParticleCounts[i];
    return count;
}

}  // namespace

void EmissionModule::Emit(const ParticleSystemReadOnlyState& settings,
                          ParticleSystemEmissionState& emissionState, uint64_t& amount, uint64_t& continuous,
                          const ParticleSystemEmissionData& data, engine::Vec3 velocity, float t0, float t1,
                          float dt, float length) {
    const auto rateAt = [&data](float time) { return std::max(0.f, Evaluate(data.rate, time, 1)); };
    const bool byTime = data.type == 0;
    const float from = std::max(t0, 0.f), to = std::max(t1, 0.f);
    const bool wrapped = to < from;  // a new cycle began within the step

    float due;
    if (!byTime)
        due = rateAt(t1 / length) * dt * Unscale(velocity, settings.globalScale).length();
    else if (wrapped)
        due = to * rateAt(to / length) + (length - from) * rateAt(1);
    else
        due = (to - from) * rateAt(to / length);

    const float total = emissionState.toEmitAccumulator + due;
    amount = continuous = static_cast<uint64_t>(total);
    emissionState.particleSpacing = due < 0.0001f ? 1 : 1 / due;
    emissionState.toEmitAccumulator = total - static_cast<float>(continuous);

    if (!byTime) return;
    // The steps are shifted a little, so that bursts at time 0 and at the end of the cycle also lie within a
    // step.
    constexpr float margin = 0.0001f;
    if (wrapped) amount += countBursts(data, -margin, to - margin);
    amount += countBursts(data, from - margin, wrapped ? length + margin : to - margin);
}

void EmissionModule::CheckConsistency() {
    data.rate.ClampScalar(0);
    data.m_BurstCount = std::min<int>(data.m_BurstCount, data.maxBursts);
    for (int i = 0; i < data.m_BurstCount; i++) data.burstTimes[i] = std::max(data.burstTimes[i], 0.f);
}

}  // namespace KQV
