#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Geometry.h"
#include "kparticle/ParticleQuadInfo.h"
#include "kparticle/ParticleSystemTempData.h"

namespace engine {
struct Quad;
}

namespace KQV {

class KParticleSystem;
class ParticleSystemParticles;

// How the quads of particles are placed. With other numbers nothing is drawn.
enum ParticleSystemRenderMode : int32_t {
    Billboard,
    Stretch,  // stretched along the velocity
    HorizontalBillboard,
    VerticalBillboard,
    NoGeometry
};

struct ParticleSystemRendererData {
    bool m_Orthographic = false;
    float m_Scale = 1;
    int32_t m_RenderMode = Billboard;
    int32_t m_SortMode = 0;  // what particles are sorted by: a ParticleSystemSortMode
    float m_MaxParticleSize = 0.5f;
    float m_CameraVelocityScale = 0;
    float m_VelocityScale = 0;  // length that each unit of speed adds to a particle in mode `Stretch`
    float m_LengthScale = 2;    // length that each unit of size adds to a particle in mode `Stretch`
    float m_SortingFudge = 0;
    float m_NormalDirection = 1;
    std::vector<KQV_PARTICLEQUAD_VERTEX_INFO> m_FrameInfos;  // the sprite frames of UVModule
    engine::AABB m_Bounds;
};

// Turns the particles of one system into textured quads.
class ParticleSystemRenderer {
public:
    virtual ~ParticleSystemRenderer() = default;

    ParticleSystemRendererData data;

    // Writes the particles into `quads`, which has room for all of them. If `quads` is null, draws the
    // particles immediately, with the current shader program and state.
    virtual void Render(KParticleSystem* system, engine::Quad* quads, const engine::Mat4& transform);
    virtual float GetSortingFudge() const { return data.m_SortingFudge; }
    virtual void Reset();  // resets all settings except the frames
    virtual void RendererBecameVisible() {}
    virtual void RendererBecameInvisible() {}

    // Does the work of `Render`. If `count` is higher than the number of the system's particles, uses copies
    // of the particles in world coordinates. Otherwise `count` has no effect.
    static void RenderInternal(KParticleSystem* system, ParticleSystemRenderer* renderer, engine::Quad* quads,
                               size_t count);

    // Copies the particles of a system into `particles`, from index `offset` on, and converts them to world
    // coordinates. Sets `offset` to the index after the last copied particle.
    static void CombineParticleBuffersRec(int& offset, ParticleSystemParticles& particles,
                                          ParticleSystemParticlesTempData& look, KParticleSystem* system,
                                          bool include, bool keepAxis);
    static void CalculateTotalParticleCount(size_t& total, const KParticleSystem* system, bool unused);
    static void SetUsesAxisOfRotationRec(KParticleSystem* system, bool uses);

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        transfer.Transfer(data.m_Scale, "m_Scale");
        transfer.Transfer(data.m_RenderMode, "m_RenderMode");
        transfer.Transfer(data.m_MaxParticleSize, "m_MaxParticleSize");
        transfer.Transfer(data.m_CameraVelocityScale, "m_CameraVelocityScale");
        transfer.Transfer(data.m_VelocityScale, "m_VelocityScale");
        transfer.Transfer(data.m_LengthScale, "m_LengthScale");
        transfer.Transfer(data.m_SortingFudge, "m_SortingFudge");
        transfer.Transfer(data.m_NormalDirection, "m_NormalDirection");
        transfer.Transfer(data.m_SortMode, "m_SortMode");
    }
};

}  // namespace KQV
