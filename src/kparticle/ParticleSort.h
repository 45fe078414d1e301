#pragma once
// The order in which particles are drawn.

#include <cstdint>
#include <vector>

#include "engine/base/Geometry.h"
#include "kparticle/ParticleSystemParticles.h"
#include "kparticle/ParticleSystemTempData.h"

namespace KQV {

// Other values leave the order alone.
enum ParticleSystemSortMode : int32_t { Unsorted, ByDepth, YoungestFirst, OldestFirst };

struct ParticleSort {
    int32_t index;
    int32_t key;

    static bool CompareValue(const ParticleSort& a, const ParticleSort& b) { return a.key < b.key; }
};

// Depth counts along the third row of the matrix.
std::vector<ParticleSort> GenerateSortIndices(const engine::Mat4& matrix,
                                              const ParticleSystemParticles& particles, int mode);

// What was worked out for drawing moves along when it is given.
void Sort(const engine::Mat4& matrix, ParticleSystemParticles& particles, int mode,
          ParticleSystemParticlesTempData* look = nullptr);

}  // namespace KQV
