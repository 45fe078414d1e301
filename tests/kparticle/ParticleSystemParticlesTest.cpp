/*
 * Checks a store that keeps one array per property, so that a particle is the same index in
 * several arrays. The tests fill it with numbered(), whose sizes tell where a particle came from,
 * then remove, merge, copy or blend and read the arrays back. Some arrays join only after a
 * SetUses call, and the memory may be a block of the caller, so lengths and addresses are compared
 * too.
 */
#include "kparticle/ParticleSystemParticles.h"

#include <gtest/gtest.h>

#include <vector>

using namespace engine;
using namespace KQV;

namespace {

// Particle i has size i.
ParticleSystemParticles numbered(int count) {
    ParticleSystemParticles particles;
    for (int i = 0; i < count; ++i) {
        ParticleSystemParticle particle;
        particle.size = static_cast<float>(i);
        particle.position = {particle.size, 0, 0};
        particles.AddParticle(particle);
    }
    return particles;
}

}  // namespace

TEST(ParticleSystemParticles, TheLastOneFillsTheGap) {
    ParticleSystemParticles particles = numbered(5);
    // Removal without shifting: the last particle is copied over slot 2, then the end is cut off.
    // Cutting first would lose the source.
    particles.element_assign(2, 4);
    particles.array_resize(4);
    EXPECT_EQ(std::vector<float>(particles.size.begin(), particles.size.end()),
              (std::vector<float>{0, 1, 4, 3}));
    EXPECT_EQ(particles.position[2], Vec3(4, 0, 0));

    const float* const memory = particles.size.data();
    // Shrinking keeps the memory, so growing back to the old count must not move it.
    particles.array_resize(0);
    particles.array_resize(5);
    EXPECT_EQ(particles.size.data(), memory);
}

TEST(ParticleSystemParticles, ArraysComeIntoUseWithTheirValues) {
    ParticleSystemParticles particles = numbered(3);
    particles.SetUsesAxisOfRotation();
    particles.SetUsesRotationalSpeed();
    // Asks for more than there are; the number is held at 2.
    particles.SetUsesEmitAccumulator(5);
    EXPECT_EQ(particles.numEmitAccumulators, 2);
    EXPECT_EQ(particles.axisOfRotation[2], Vec3(0, 1, 0));
    EXPECT_EQ(particles.rotationalSpeed[2], 0);
    EXPECT_EQ(particles.emitAccumulator[1][2], 0);

    particles.SetUsesEmitAccumulator(1);
    // With one accumulator in use, the second array no longer follows and stays at 3.
    particles.array_resize(7);
    EXPECT_EQ(particles.emitAccumulator[0].size(), 7u);
    EXPECT_EQ(particles.emitAccumulator[1].size(), 3u);
}

TEST(ParticleSystemParticles, SetsJoinAlsoWhenOneHasFewerArrays) {
    ParticleSystemParticles live = numbered(2);
    live.SetUsesRotationalSpeed();
    live.array_resize(5);
    // Slots 2 to 4 were made beforehand. The added set has no rotational speeds, so those slots
    // must read 0.
    live.array_merge_preallocated(numbered(3), 2, true, true);
    EXPECT_EQ(live.size[4], 2);
    EXPECT_EQ(live.rotationalSpeed[4], 0);
}

TEST(ParticleSystemParticles, WindowsIntoABlockLeaveItWhenTheyGrow) {
    std::vector<uint32_t> block(4 * ParticleSystemParticles::GetParticleSize() / sizeof(uint32_t));
    ParticleSystemParticles particles;
    // The optional arrays are switched on first, so that the windows reach the last word of the
    // block.
    particles.SetUsesAxisOfRotation();
    particles.SetUsesRotationalSpeed();
    particles.SetUsesEmitAccumulator(2);
    particles.array_assign_external(block.data(), 4);
    const void* const seeds = particles.randomSeed.data();
    EXPECT_EQ(seeds, &block[4 * 13]);  // behind places, velocities, turns, sizes and colours
    EXPECT_EQ(static_cast<void*>(&particles.emitAccumulator[1][3]), &block.back());

    // A fifth particle does not fit into the block, so the arrays must move elsewhere.
    particles.array_resize(5);
    EXPECT_NE(particles.randomSeed.data(), seeds);
}

TEST(ParticleSystemParticles, SingleParticlesGoOutAndIn) {
    ParticleSystemParticles from = numbered(3), to = numbered(3);
    from.size[1] = 10;
    from.lifetime[1] = 4;
    std::vector<ParticleSystemParticle> records(3);
    from.CopyToArrayAOS(records.data(), 3);
    to.CopyFromArrayAOS(records.data(), 3);
    EXPECT_EQ(to.size[1], 10);

    ParticleSystemParticles half;
    // A quarter of the way from 4 to 0 is 3.
    ParticleSystemParticles::array_lerp(half, from, numbered(3), 0.25f);
    EXPECT_EQ(half.lifetime[1], 3);
    EXPECT_EQ(half.position[2], Vec3(2, 0, 0));
}
