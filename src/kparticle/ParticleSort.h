#pragma once
// The order in which particles are drawn.

#include <cstdint>
#include <vector>

#include "engine/base/Geometry.h"
#include "kparticle/ParticleSystemParticles.h"
#include "kparticle/ParticleSystemTempData.h"

namespace KQV {

// How particles are sorted. Any other number means the same as `Unsorted`.
enum ParticleSystemSortMode : int32_t { Unsorted, ByDepth, YoungestFirst, OldestFirst };

struct ParticleSort {
    int32_t index;
    int32_t key;

    static bool CompareValue(const ParticleSort& a, const ParticleSort& b) { return a.key < b.key; }
};

// Returns the index and the sort key of each particle, not sorted yet. Depth is measured along the third row
// of the matrix.
std::vector<ParticleSort> GenerateSortIndices(const engine::Mat4& matrix,
                                              const ParticleSystemParticles& particles, int mode);

// Sorts the particles. If `look` is given, sorts the colours, sizes and pictures in it along with them.
void Sort(const engine::Mat4& matrix, ParticleSystemParticles& particles, int mode,
          ParticleSystemParticlesTempData* look = nullptr);

}  // namespace KQV
