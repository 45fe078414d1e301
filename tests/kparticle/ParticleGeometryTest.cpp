// The quads of single particles, and their order.

#include "kparticle/ParticleGeometry.h"

#include <gtest/gtest.h>

#include "engine/drawing/Camera.h"
#include "kparticle/ParticleSort.h"
#include "support/Screen.h"

using namespace engine;
using namespace KQV;

// One particle of size 20 at (100, 50) is drawn, so an unturned quad reaches 10 to either side: x
// from 90 to 110, y from 40 to 60. In the picture v runs downwards, hence the bottom corners have
// v = 1.
class ParticleGeometry : public testing::Test {
protected:
    ParticleGeometry() {
        // Makes room for the particle first; the lines below write to index 0.
        particles.array_resize(1);
        particles.position[0] = {100, 50, 0};
        particles.velocity[0] = particles.animatedVelocity[0] = {};
        particles.rotation[0] = 0;
        look.size[0] = 20;
        look.color[0] = Color4::red;
        frame.bottomLeft = {0, 1};
        frame.bottomRight = {1, 1};
        frame.topRight = {1, 0};
        // A pointer to the fixture's own member: what a test changes in frame shows in its next
        // draw().
        shared.defaultFrame = &frame;
        shared.scale = {1, 1, 1};
    }

    // Builds the quad anew at every call, so that a test can change one setting and compare again.
    Quad draw() {
        Quad quad;
        GenerateParticleGeometry(&quad, shared, settings, particles, look, 0, 1, Mat4());
        return quad;
    }

    static void expectAt(const Vertex& vertex, float x, float y, float z = 0) {
        EXPECT_NEAR(vertex.position.x, x, 1e-3);
        EXPECT_NEAR(vertex.position.y, y, 1e-3);
        EXPECT_NEAR(vertex.position.z, z, 1e-3);
    }

    ParticleSystemGeomConstInputData shared;
    ParticleSystemRendererData settings;
    ParticleSystemParticles particles;
    ParticleSystemParticlesTempData look{1};
    KQV_PARTICLEQUAD_VERTEX_INFO frame;
};

// The offset of the top left corner is (-10, 10). A clockwise quarter turn makes it (10, 10),
// which gives (110, 60). The scale works on the turned corner: 10 * 2 gives x = 120, whereas
// scaling before the turn would give (110, 70).
TEST_F(ParticleGeometry, BillboardsTurnClockwise) {
    expectAt(draw().topLeft, 90, 60);
    EXPECT_EQ(draw().bottomRight.texCoord, Vec2(1, 1));
    EXPECT_EQ(draw().topRight.color, Color4::red);
    particles.rotation[0] = 90;
    expectAt(draw().topLeft, 110, 60);
    shared.scale = {2, 1, 1};
    expectAt(draw().topLeft, 120, 60);

    // A picture of which only the right half of the upper half is left.
    particles.rotation[0] = 0;
    shared.scale = {1, 1, 1};
    shared.frameNeedsExtents = true;
    // Extents count from the centre, so 0 for left and bottom moves the bottom left corner from
    // (90, 40) to the particle's own place, while the top right one stays.
    frame.left = frame.bottom = 0;
    expectAt(draw().bottomLeft, 100, 50);
    expectAt(draw().topRight, 110, 60);
}

TEST_F(ParticleGeometry, StretchedOnesTrailBehind) {
    const Screen screen;  // places the camera
    settings.m_RenderMode = Stretch;
    settings.m_VelocityScale = 0.5f;
    settings.m_LengthScale = 1;
    const Vec3 eye = Camera::getDefaultCamera()->getPosition3D();
    // Right before the eye the line of sight runs along z, so a stretch along x is seen at full
    // length.
    particles.position[0] = {eye.x, eye.y, 0};
    expectAt(draw().topLeft, eye.x + 10, eye.y);
    expectAt(draw().topRight, eye.x + 10, eye.y);  // without a speed there is no length

    particles.velocity[0] = {30, 0, 0};
    particles.animatedVelocity[0] = {10, 0, 0};
    const Quad quad = draw();
    // Both velocities count: (30 + 10) * 0.5 gives 20, and the size times the length scale gives
    // another 20. The left edge is the head, the right edge trails behind it.
    EXPECT_NEAR(quad.topLeft.position.x - quad.topRight.position.x, 20 + 20, 1e-3);
    EXPECT_NEAR(std::abs(quad.topLeft.position.y - quad.bottomLeft.position.y), 20, 1e-3);
}

TEST_F(ParticleGeometry, SomeLieInAPlaneOrShowNothing) {
    settings.m_RenderMode = VerticalBillboard;
    shared.xAxis = {1, 0, 0};
    shared.yAxis = {0, 1, 0};
    // Here the corners, not the edges, are 10 away from the centre: 7.07 along either axis. The
    // top left corner is the position plus both axes times 7.07, and the top right one goes
    // against the x axis.
    const float corner = 10 * std::sqrt(0.5f);
    expectAt(draw().topLeft, 100 + corner, 50 + corner);
    expectAt(draw().topRight, 100 - corner, 50 + corner);
    settings.m_RenderMode = HorizontalBillboard;
    shared.xAxis = {-1, 0, 0};
    shared.yAxis = {0, 0, 1};
    expectAt(draw().topLeft, 100 - corner, 50, corner);
    settings.m_RenderMode = NoGeometry;
    expectAt(draw().topLeft, 0, 0);
}

TEST_F(ParticleGeometry, SheetsShowTilesOrFrames) {
    // 0.999 * 8 is 7.99, so tile 7 is shown: column 3, row 1, which starts at (0.75, 0.5). Below,
    // 0.3 * 8 is 2.4 and gives tile 2 in the first row.
    look.sheetIndex = {0.999f};
    shared.hasSheetIndex = true;
    shared.numTilesX = 4;
    shared.numTilesY = 2;
    shared.numTiles = 8;
    shared.tileSize = {0.25f, 0.5f};
    EXPECT_EQ(draw().topLeft.texCoord, Vec2(0.75f, 0.5f));
    EXPECT_EQ(draw().bottomRight.texCoord, Vec2(1, 1));
    look.sheetIndex = {0.3f};
    EXPECT_EQ(draw().topLeft.texCoord, Vec2(0.5f, 0));
    shared.frameNeedsExtents = true;
    EXPECT_EQ(draw().topLeft.texCoord, Vec2(0, 0));

    shared.uvMode = 1;
    // With four frames 0.3 * 4 is 1.2, which picks frame 1, the one that gets coordinates of its
    // own.
    settings.m_FrameInfos.resize(4);
    settings.m_FrameInfos[1].topLeft = {0.1f, 0.2f};
    EXPECT_EQ(draw().topLeft.texCoord, Vec2(0.1f, 0.2f));
}

// A particle's size is its index at the start, so the expected lists read as the new order. Depth
// sorts by rising z: -90, -5, 1, 8. The ages are 10 minus the lifetime left, 4, 3, 9 and 1, so
// particle 3 is the youngest. An unknown mode, 9, changes nothing.
TEST(ParticleSort, OrdersParticlesAndWhatBelongsToThem) {
    const struct {
        int mode;
        std::vector<float> sizes;
    } cases[] = {{Unsorted, {0, 1, 2, 3}},
                 {ByDepth, {2, 0, 3, 1}},
                 {YoungestFirst, {3, 1, 0, 2}},
                 {OldestFirst, {2, 0, 1, 3}},
                 {9, {0, 1, 2, 3}}};
    for (const auto& [mode, sizes] : cases) {
        ParticleSystemParticles particles;
        ParticleSystemParticlesTempData look(4);
        const float depths[] = {-5, 8, -90, 1}, lifetimes[] = {6, 7, 1, 9};
        for (size_t i = 0; i < 4; ++i) {
            ParticleSystemParticle particle;
            particle.position.z = depths[i];
            particle.lifetime = lifetimes[i];
            particle.startLifetime = 10;
            // Stored on both sides, to show that the temporary data moves along with its particle.
            particle.size = look.size[i] = static_cast<float>(i);
            particles.AddParticle(particle);
        }
        Sort(Mat4(), particles, mode, &look);
        EXPECT_EQ(std::vector<float>(particles.size.begin(), particles.size.end()), sizes) << mode;
        EXPECT_EQ(look.size, sizes) << mode;
    }
}

TEST(ParticleSort, KeepsTheOrderOfEquals) {
    ParticleSystemParticles particles;
    // A hundred of them, because an unstable sort may well keep a short range in order by chance.
    for (int i = 0; i < 100; ++i) particles.AddParticle({.size = static_cast<float>(i)});
    Sort(Mat4(), particles, YoungestFirst);
    EXPECT_TRUE(std::is_sorted(particles.size.begin(), particles.size.end()));
}
