#pragma once
// One quad for each particle, in the way of a render mode.

#include <cstdint>

#include "engine/base/Geometry.h"
#include "engine/drawing/Vertex.h"
#include "kparticle/ParticleSystemParticles.h"
#include "kparticle/ParticleSystemRenderer.h"

namespace KQV {

// What all particles of one drawing share.
struct ParticleSystemGeomConstInputData {
    engine::Vec3 cameraVelocity;
    int32_t numTilesX = 1, numTilesY = 1;
    float numTiles = 1;
    engine::Vec2 tileSize{1, 1};
    engine::Vec3 xAxis{-1, 0, 0}, yAxis{0, 0, 1};  // of the modes that lie in a plane
    bool hasSheetIndex = false;
    int32_t uvMode = 0;  // the texture-sheet module's
    bool frameNeedsExtents = false;
    const KQV_PARTICLEQUAD_VERTEX_INFO* defaultFrame = nullptr;
    engine::Vec3 scale;
};

// For the particles from `first` up to but not including `end`; the quads begin at the buffer's first one.
// `matrix` brings positions into the world. Modes without geometry leave the buffer alone.
void GenerateParticleGeometry(engine::Quad* quads, const ParticleSystemGeomConstInputData& shared,
                              const ParticleSystemRendererData& settings,
                              const ParticleSystemParticles& particles,
                              const ParticleSystemParticlesTempData& look, size_t first, size_t end,
                              const engine::Mat4& matrix);

}  // namespace KQV
