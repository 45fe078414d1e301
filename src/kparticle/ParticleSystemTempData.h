#pragma once

#include <utility>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"

namespace KQV {

// The colours, sizes and pictures with which particles are drawn in the present frame.
struct ParticleSystemParticlesTempData {
    std::vector<engine::Color4> color;
    std::vector<float> size;
    // How far each particle is in the animation of UVModule, 0 to 1. Empty while that module is off.
    std::vector<float> sheetIndex;
    size_t capacity = 0;
    std::vector<engine::Vec3> emitterPosition;

    ParticleSystemParticlesTempData() = default;
    explicit ParticleSystemParticlesTempData(size_t count)
        : color(count), size(count), capacity(count), emitterPosition(count) {}

    void element_swap(size_t i, size_t j) {
        std::swap(color[i], color[j]);
        std::swap(size[i], size[j]);
        if (!sheetIndex.empty()) std::swap(sheetIndex[i], sheetIndex[j]);
    }
};

}  // namespace KQV
