/*
 * Turns a range of particles into textured quads in world coordinates. GenerateParticleGeometry
 * picks a corner function by render mode and runs `generate` with it over the range. For each
 * particle, `generate` chooses the texture frame, gathers the particle's position, velocity and
 * size in a `Place`, asks the corner function for four corners and writes them as vertices. The
 * frame has to be known first, because it can also move the edges of the quad.
 */
#include "kparticle/ParticleGeometry.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/Camera.h"
#include "kparticle/VectorMath.h"

using namespace engine;

namespace KQV {

namespace {

struct Corners {
    Vec3 topLeft, topRight, bottomRight, bottomLeft;
};

// What the render modes need to know of a particle.
struct Place {
    Vec3 position, velocity;  // in world coordinates
    float size, rotation;     // the rotation in degrees
    // Distances of the edges from the centre, in halves of the size. With 1 everywhere the quad is
    // a full square.
    float left = 1, right = 1, bottom = 1, top = 1;
};

using Shared = ParticleSystemGeomConstInputData;
using Settings = ParticleSystemRendererData;
using Frame = KQV_PARTICLEQUAD_VERTEX_INFO;

// Returns the corners of a quad that faces the viewer and is turned clockwise by the particle's rotation.
Corners billboard(const Place& place, const Shared& shared, const Settings&, Vec3 /*eye*/) {
    const float angle = place.rotation * degreesToRadians, c = std::cos(angle), s = std::sin(angle);
    const float half = place.size / 2;
    const auto corner = [&](float x, float y) {
        // A corner at (-1, 1) with half = 1 and a rotation of 90 degrees lands at (1, 1): the top
        // left corner moves to the top right, which is clockwise.
        x *= half;
        y *= half;
        return place.position + Multiply({x * c + y * s, -x * s + y * c, 0}, shared.scale);
    };
    return {corner(-place.left, place.top), corner(place.right, place.top),
            corner(place.right, -place.bottom), corner(-place.left, -place.bottom)};
}

// Returns the corners of a quad that is stretched along the particle's velocity. Its left edge is at the
// particle, its right edge at the end of the particle's trail.
Corners stretched(const Place& place, const Shared& shared, const Settings& settings, Vec3 eye) {
    // Subtracting a share of the camera's velocity makes the trail follow the motion as seen from
    // the moving camera.
    const Vec3 velocity = place.velocity - shared.cameraVelocity * settings.m_CameraVelocityScale;
    const Vec3 head = place.position - eye;
    Vec3 tail = head, side(1, 0, 0);
    // A particle at rest has no direction, and dividing by its speed would fail. Then the tail
    // stays at the head, and the quad has no length.
    if (velocity.lengthSquared() > vectorEpsilon) {
        const float scale = (std::abs(shared.scale.x) + std::abs(shared.scale.y)) / 2;
        // Dividing by the speed here cancels the speed in `velocity` below, so this part of the
        // trail does not depend on it. With speed 10, m_VelocityScale 0.1, size 2, m_LengthScale 3
        // and scale 1, the trail is 10 * (0.1 + 0.6) = 7 long: 1 from the speed and 6 from the
        // size.
        const float length = place.size * settings.m_LengthScale * scale / velocity.length();
        tail = head - velocity * (settings.m_VelocityScale + length);
        // Head and tail are relative to the eye, so their cross product is at right angles to both
        // lines of sight, and the quad gets its width across the trail as the viewer sees it.
        side = tail.cross(head);
        side = Vec3(side.x, side.y, 0).normalized();
    }
    const Vec3 half = Multiply(side * (place.size / 2), shared.scale);
    const Vec3 up = half * place.top, down = half * place.bottom;
    // An extent of 1 puts the left edge at the head and the right edge at the tail, and 0 puts
    // either in the middle. A left extent of 0.5 cuts a quarter off the trail at the head.
    const Vec3 left = eye + tail + (head - tail) * (0.5f + 0.5f * place.left);
    const Vec3 right = eye + head + (tail - head) * (0.5f + 0.5f * place.right);
    return {left + up, right + up, right - down, left - down};
}

// Returns the corners of a quad in the plane of `shared.xAxis` and `shared.yAxis`.
Corners inPlane(const Place& place, const Shared& shared, const Settings&, Vec3 /*eye*/) {
    // The added eighth of a turn points `a` at a corner instead of along an axis. `b` is a quarter
    // turn from `a`, and the other two corners lie opposite these.
    const float angle = place.rotation * degreesToRadians + 0.7853982f;
    const float c = std::cos(angle), s = std::sin(angle), half = place.size / 2;
    const Vec3 a = Multiply((shared.xAxis * c + shared.yAxis * s) * half, shared.scale);
    const Vec3 b = Multiply((shared.yAxis * c - shared.xAxis * s) * half, shared.scale);
    return {place.position + a, place.position + b, place.position - a, place.position - b};
}

// Sets the texture coordinates to one tile of the grid. Tiles count row by row, from the top.
void showTile(Frame& frame, const Shared& shared, float sheetIndex) {
    const int last = shared.numTilesX * shared.numTilesY - 1;
    // With 4 by 2 tiles and a sheet index of 0.7, 8 * 0.7 = 5.6 gives tile 5, in the second column
    // of the second row. An index of 1 would give 8 and is held at the last tile, 7.
    const int tile = std::clamp(static_cast<int>(shared.numTiles * sheetIndex), 0, last);
    const Vec2 topLeft(static_cast<float>(tile % shared.numTilesX) * shared.tileSize.x,
                       static_cast<float>(tile / shared.numTilesX) * shared.tileSize.y);
    const Vec2 bottomRight = topLeft + shared.tileSize;
    frame.topLeft = topLeft;
    frame.topRight = {bottomRight.x, topLeft.y};
    frame.bottomLeft = {topLeft.x, bottomRight.y};
    frame.bottomRight = bottomRight;
}

Frame frameOf(const Shared& shared, const Settings& settings, const ParticleSystemParticlesTempData& look,
              size_t i) {
    // Without sheet indices `look.sheetIndex` is not read. `defaultFrame` must be set, as it is
    // also the fallback when there are no sprite frames.
    if (!shared.hasSheetIndex) return *shared.defaultFrame;
    const auto& frames = settings.m_FrameInfos;
    if (shared.uvMode == 1 && !frames.empty()) {
        const float place = look.sheetIndex[i] * static_cast<float>(frames.size());
        // Negative values are raised to 0 before the cast, because converting a negative float to
        // size_t is undefined. The upper limit catches a sheet index of 1.
        return frames[std::min(static_cast<size_t>(std::max(place, 0.0f)), frames.size() - 1)];
    }
    // A copy, so that showTile does not change the frame the other particles share.
    Frame frame = *shared.defaultFrame;
    if (shared.uvMode == 0 && !shared.frameNeedsExtents) showTile(frame, shared, look.sheetIndex[i]);
    return frame;
}

// The corner function is a template parameter, so each render mode gets a loop of its own. `quad`
// advances together with `i`, so particle `first` fills the first quad.
template <auto cornersOf>
void generate(Quad* quad, const Shared& shared, const Settings& settings,
              const ParticleSystemParticles& particles, const ParticleSystemParticlesTempData& look,
              size_t first, size_t end, const Mat4& matrix) {
    const Vec3 eye = Camera::getDefaultCamera()->getPosition3D();
    for (size_t i = first; i < end; ++i, ++quad) {
        const Frame frame = frameOf(shared, settings, look, i);
        Place place{matrix.transformPoint(particles.position[i]),
                    matrix.transformDirection(particles.velocity[i] + particles.animatedVelocity[i]),
                    look.size[i], particles.rotation[i]};
        if (shared.frameNeedsExtents) {
            place.left = frame.left;
            place.right = frame.right;
            place.bottom = frame.bottom;
            place.top = frame.top;
        }
        const Corners corners = cornersOf(place, shared, settings, eye);
        const auto write = [color = look.color[i]](Vertex& vertex, Vec3 position, Vec2 texCoord) {
            vertex.position = position;
            vertex.color = color;
            vertex.texCoord = texCoord;
        };
        write(quad->topLeft, corners.topLeft, frame.topLeft);
        write(quad->bottomLeft, corners.bottomLeft, frame.bottomLeft);
        write(quad->topRight, corners.topRight, frame.topRight);
        write(quad->bottomRight, corners.bottomRight, frame.bottomRight);
    }
}

}  // namespace

void GenerateParticleGeometry(Quad* quads, const Shared& shared, const Settings& settings,
                              const ParticleSystemParticles& particles,
                              const ParticleSystemParticlesTempData& look, size_t first, size_t end,
                              const Mat4& matrix) {
    const auto with = [&](auto generator) {
        generator(quads, shared, settings, particles, look, first, end, matrix);
    };
    // `NoGeometry` matches no case and leaves the quads untouched.
    switch (settings.m_RenderMode) {
        case Billboard:
            return with(generate<billboard>);
        case Stretch:
            return with(generate<stretched>);
        case HorizontalBillboard:
        case VerticalBillboard:
            return with(generate<inPlane>);
    }
}

}  // namespace KQV
