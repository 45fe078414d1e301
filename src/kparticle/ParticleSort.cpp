#include "kparticle/ParticleSort.h"

#include <algorithm>
#include <limits>

using namespace engine;

namespace KQV {

namespace {

// Turns a value into a whole number, because whole numbers are compared faster. Values that differ by less
// than 1/40000 may count as equal.
int32_t toKey(float value) {
    constexpr double most = std::numeric_limits<int32_t>::max(), least = std::numeric_limits<int32_t>::min();
    const double key = value * 40000.0f;
    return key == key ? static_cast<int32_t>(std::clamp(key, least, most)) : 0;
}

}  // namespace

std::vector<ParticleSort> GenerateSortIndices(const Mat4& matrix, const ParticleSystemParticles& particles,
                                              int mode) {
    const Vec3 depth(matrix.m[2], matrix.m[6], matrix.m[10]);
    std::vector<ParticleSort> entries(particles.array_size());
    for (size_t i = 0; i < entries.size(); ++i) {
        const float age = particles.startLifetime[i] - particles.lifetime[i];
        const float value = mode == ByDepth       ? particles.position[i].dot(depth)
                            : mode == OldestFirst ? -age
                                                  : age;
        entries[i] = {static_cast<int32_t>(i), toKey(value)};
    }
    return entries;
}

void Sort(const Mat4& matrix, ParticleSystemParticles& particles, int mode,
          ParticleSystemParticlesTempData* look) {
    if (mode < ByDepth || mode > OldestFirst) return;
    std::vector<ParticleSort> entries = GenerateSortIndices(matrix, particles, mode);
    // Particles with equal keys keep their order, or they would flicker.
    std::stable_sort(entries.begin(), entries.end(), ParticleSort::CompareValue);

    // From here on, the key of entry i is the place that particle i has to go to.
    for (size_t i = 0; i < entries.size(); ++i)
        entries[static_cast<size_t>(entries[i].index)].key = static_cast<int32_t>(i);
    for (size_t i = 0; i < entries.size(); ++i) {
        while (entries[i].key != static_cast<int32_t>(i)) {
            const auto place = static_cast<size_t>(entries[i].key);
            std::swap(entries[i], entries[place]);
            particles.element_swap(i, place);
            if (look) look->element_swap(i, place);
        }
    }
}

}  // namespace KQV
