/*
 * Prepares the particles of one system for display and writes them as textured quads, either into
 * a buffer of the caller or straight to OpenGL. RenderInternal does the main work: it sorts the
 * particles, lets the modules fill the temporary look data, and generates geometry from both. It
 * works in place on the system's own particles, or on a world-space copy if the caller asks for
 * more particles than the system has. The look data must be complete before the shared geometry
 * constants are made, because these depend on it.
 */
#include "kparticle/ParticleSystemRenderer.h"

#include <algorithm>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/GLProgram.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/Director.h"
#include "kparticle/KParticleSystem.h"
#include "kparticle/ParticleGeometry.h"
#include "kparticle/ParticleSort.h"
#include "kparticle/Transform.h"
#include "kparticle/VectorMath.h"

using namespace engine;

namespace KQV {

namespace {

// Collects the values that are the same for all quads of one call. With 4 × 2 tiles, numTiles is 8
// and a tile measures 0.25 × 0.5 of the texture, so both tile counts must be nonzero. The result
// points into `system` and must not outlive it.
ParticleSystemGeomConstInputData sharedBy(const KParticleSystem& system,
                                          const ParticleSystemParticlesTempData& look, int mode) {
    ParticleSystemGeomConstInputData shared;
    system.GetNumTiles(shared.numTilesX, shared.numTilesY);
    const auto columns = static_cast<float>(shared.numTilesX), rows = static_cast<float>(shared.numTilesY);
    shared.numTiles = columns * rows;
    shared.tileSize = {1 / columns, 1 / rows};
    if (mode == VerticalBillboard) {
        shared.xAxis = {1, 0, 0};
        shared.yAxis = {0, 1, 0};
    }
    // This is why the modules must have filled `look` before this function is called.
    shared.hasSheetIndex = !look.sheetIndex.empty();
    shared.uvMode = system.getUVModuleMode();
    shared.frameNeedsExtents = system.frameNeedsExtents;
    shared.defaultFrame = &system.vertexInfo;
    const float scale = system.readOnlyState.GetRenderScale();
    // Takes the render scale out of the global scale: a global scale of 3 with a render scale of 2
    // gives 1.5. For a render scale of 0 the default stays, which avoids a division by zero.
    if (scale != 0) shared.scale = system.readOnlyState.globalScale * (1 / scale);
    if (system.readOnlyState.scalingMode == ParticleSystemReadOnlyState::None) return shared;
    // If the node's own scale is negative, the particles' pictures are mirrored.
    if (system.getScaleX() < 0) shared.scale.x = -shared.scale.x;
    if (system.getScaleY() < 0) shared.scale.y = -shared.scale.y;
    return shared;
}

// Draws the quads with the current shader program and state. If `flat` is true, their z is ignored.
void drawNow(const std::vector<Quad>& quads, bool flat) {
    // Each quad becomes two triangles that share two corners; quad 1 gives 4, 5, 6 and 7, 6, 5.
    // The indexes have 16 bits, so one call can address at most 16384 quads.
    std::vector<uint16_t> indices;
    indices.reserve(quads.size() * 6);
    for (size_t quad = 0; quad < quads.size(); ++quad) {
        for (const size_t corner : {0, 1, 2, 3, 2, 1})
            indices.push_back(static_cast<uint16_t>(4 * quad + corner));
    }
    GLProgram::enableAttributes(1u << GLProgram::Position | 1u << GLProgram::Color |
                                1u << GLProgram::TexCoord);
    // With no buffer bound, OpenGL takes the pointers below as addresses in main memory. This must
    // therefore come before them.
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    // Needs at least one quad.
    const Vertex* const vertex = &quads.front().topLeft;
    glVertexAttribPointer(GLProgram::Position, flat ? 2 : 3, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          &vertex->position);
    glVertexAttribPointer(GLProgram::TexCoord, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), &vertex->texCoord);
    glVertexAttribPointer(GLProgram::Color, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), &vertex->color);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(indices.size()), GL_UNSIGNED_SHORT, indices.data());
    Renderer* const statistics = Director::getInstance()->getRenderer();
    statistics->addDrawCalls(1);
    statistics->addVertices(static_cast<int>(quads.size() * 4));
}

}  // namespace

void ParticleSystemRenderer::Reset() {
    // The frames are moved aside because the assignment below replaces the whole record, frames
    // included.
    std::vector<KQV_PARTICLEQUAD_VERTEX_INFO> frames = std::move(data.m_FrameInfos);
    data = {};
    data.m_FrameInfos = std::move(frames);
}

void ParticleSystemRenderer::Render(KParticleSystem* system, Quad* quads, const Mat4& /*transform*/) {
    // Must come before the count and the particles are read.
    KParticleSystem::SyncJobs();
    const size_t count = system->GetParticleCount();
    if (count > 0) RenderInternal(system, this, quads, count);
}

void ParticleSystemRenderer::RenderInternal(KParticleSystem* system, ParticleSystemRenderer* renderer,
                                            Quad* quads, size_t count) {
    const ParticleSystemRendererData& settings = renderer->data;
    // For a system of 100 particles, a `count` of 150 selects the copy, while 80 is raised to 100
    // and uses the particles in place.
    const bool combined = count > system->GetParticleCount();
    if (!combined) count = system->GetParticleCount();
    if (count == 0) return;
    const bool keepAxis = settings.m_RenderMode == NoGeometry;
    SetUsesAxisOfRotationRec(system, keepAxis);

    ParticleSystemParticlesTempData look(count);
    ParticleSystemParticles copy;
    ParticleSystemParticles& particles = combined ? copy : system->particles;
    Mat4 matrix;
    if (combined) {
        // Must come before the merge, which copies axes only if the target set uses them.
        if (system->particles.usesAxisOfRotation) copy.SetUsesAxisOfRotation();
        copy.array_resize(count);
        int end = 0;
        CombineParticleBuffersRec(end, copy, look, system, true, keepAxis);
        count = static_cast<size_t>(end);
        copy.array_resize(count);
        // The matrix keeps its default, as the copies are in world coordinates already. `look` was
        // filled during the merge, so Sort gets it too; in the other branch it is filled only
        // after sorting.
        Sort(matrix, copy, settings.m_SortMode, &look);
    } else {
        if (system->readOnlyState.moveWithTransform) matrix = Transform::GetLocalToWorldMatrixNoScale(system);
        // Reorders the system's own particles, since `particles` refers to them here.
        Sort(matrix, particles, settings.m_SortMode);
        KParticleSystem::UpdateModulesNonIncremental(*system, particles, look, 0, count);
    }
    if (system->premultipliedAlpha) {
        for (Color4& color : look.color) color = color.premultiplied();
    }
    // Even if nothing is to be drawn, sorting and the modules have run by now; only `quads` stays
    // untouched.
    if (settings.m_RenderMode < Billboard || settings.m_RenderMode >= NoGeometry) return;

    const ParticleSystemGeomConstInputData shared = sharedBy(*system, look, settings.m_RenderMode);
    const auto generate = [&](Quad* target, size_t first, size_t end) {
        GenerateParticleGeometry(target, shared, settings, particles, look, first, end, matrix);
    };
    if (quads) return generate(quads, 0, count);

    // Keeps each chunk within 16-bit indexes: 5333 quads have 21332 vertices. 12000 particles are
    // drawn in chunks of 5333, 5333 and 1334.
    constexpr size_t atOnce = 5333;
    std::vector<Quad> chunk;
    for (size_t first = 0; first < count; first += atOnce) {
        const size_t end = std::min(first + atOnce, count);
        chunk.resize(end - first);
        generate(chunk.data(), first, end);
        drawNow(chunk, settings.m_Orthographic);
    }
}

void ParticleSystemRenderer::CombineParticleBuffersRec(int& offset, ParticleSystemParticles& particles,
                                                       ParticleSystemParticlesTempData& look,
                                                       KParticleSystem* system, bool include, bool keepAxis) {
    if (!include) return;
    const auto first = static_cast<size_t>(offset);
    const size_t end = first + system->GetParticleCount();
    keepAxis = keepAxis && particles.usesAxisOfRotation;
    particles.array_merge_preallocated(system->particles, first, keepAxis, false);
    if (system->readOnlyState.moveWithTransform) {
        const Mat4 matrix = Transform::GetLocalToWorldMatrix(system);
        for (size_t i = first; i < end; ++i) {
            // The node's translation applies to positions only; velocities and axes are directions
            // and just follow its linear part.
            particles.position[i] = matrix.transformPoint(particles.position[i]);
            particles.velocity[i] = matrix.transformDirection(particles.velocity[i]);
            particles.animatedVelocity[i] = matrix.transformDirection(particles.animatedVelocity[i]);
            if (keepAxis)
                particles.axisOfRotation[i] = matrix.transformDirection(particles.axisOfRotation[i]);
        }
    }
    // Runs after the conversion, so the modules see world coordinates, and only on the range just
    // added.
    KParticleSystem::UpdateModulesNonIncremental(*system, particles, look, first, end);
    offset = static_cast<int>(end);
}

void ParticleSystemRenderer::CalculateTotalParticleCount(size_t& total, const KParticleSystem* system,
                                                         bool /*unused*/) {
    // Adds to `total`, so the caller must give it a starting value.
    total += system->GetParticleCount();
}

void ParticleSystemRenderer::SetUsesAxisOfRotationRec(KParticleSystem* system, bool uses) {
    // Only switches the axes on; false leaves a system that uses them as it is.
    if (uses) system->SetUsesAxisOfRotation();
}

}  // namespace KQV
