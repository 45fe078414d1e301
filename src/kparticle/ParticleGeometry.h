#pragma once

#include <cstdint>

#include "engine/base/Geometry.h"
#include "engine/drawing/Vertex.h"
#include "kparticle/ParticleSystemParticles.h"
#include "kparticle/ParticleSystemRenderer.h"

namespace KQV {

// Values that are the same for all particles that are drawn together.
struct ParticleSystemGeomConstInputData {
    engine::Vec3 cameraVelocity;
    int32_t numTilesX = 1, numTilesY = 1;
    float numTiles = 1;
    engine::Vec2 tileSize{1, 1};
    // The plane in which quads lie in the horizontal and vertical render modes.
    engine::Vec3 xAxis{-1, 0, 0}, yAxis{0, 0, 1};
    bool hasSheetIndex = false;
    int32_t uvMode = 0;  // what the texture holds: 0 a grid of tiles, 1 sprite frames
    bool frameNeedsExtents = false;
    const KQV_PARTICLEQUAD_VERTEX_INFO* defaultFrame = nullptr;
    engine::Vec3 scale;
};

// Writes a quad for each particle from `first` up to but not including `end`, placed as the render mode says.
// The first of these quads goes to `quads[0]`. `matrix` converts positions to the world. In the render mode
// `NoGeometry` nothing is written.
void GenerateParticleGeometry(engine::Quad* quads, const ParticleSystemGeomConstInputData& shared,
                              const ParticleSystemRendererData& settings,
                              const ParticleSystemParticles& particles,
                              const ParticleSystemParticlesTempData& look, size_t first, size_t end,
                              const engine::Mat4& matrix);

}  // namespace KQV
