// What new particles start with: the initial, shape and emission modules.

#include <gtest/gtest.h>

#include <cmath>
#include <functional>
#include <set>

#include "kparticle/Rand.h"
#include "kparticle/modules/EmissionModule.h"
#include "kparticle/modules/InitialModule.h"
#include "kparticle/modules/Particles.h"
#include "kparticle/modules/ShapeModule.h"

using namespace KQV;
using engine::Color4;
using engine::Vec3;

TEST(Rand, RepeatsItsSequence) {
    Rand random;
    EXPECT_EQ(random.z, 0x6C078966u);
    EXPECT_EQ(random.w, 0x714ACB3Fu);
    EXPECT_EQ(Rand(5).Get(), Rand(5).Get());
    // As a float the largest number rounds up to 2^32, so a plain division by that would give 1.
    // Shares are relied on to stay below it.
    EXPECT_LT(Rand::ToFloat(0xFFFFFFFF), 1);
}

TEST(InitialModule, OneDrawDecidesOnAllStartValues) {
    Emitter emitter(0);
    emitter.settings.randomSeed = 12;
    emitter.state.localToWorld.SetTR({5, 6, 7}, {});
    InitialModule module;
    module.startLifetime = makeBetween(1, 3);
    module.startSize = makeBetween(10, 20);
    module.startColor.minMaxState = TwoColors;
    module.startColor.minColor = {0, 0, 0, 0};
    module.ResetSeed(emitter.settings);
    auto& particles = emitter.particles;
    // Start fills the slots from the given index up to the array's end, so they have to be there
    // first.
    particles.array_resize(50);
    module.Start(emitter.settings, emitter.state, particles, emitter.state.localToWorld, 10, 0);

    const float scale = emitter.settings.GetRenderScale();
    std::set<uint32_t> seeds;
    for (size_t i = 10; i < 50; i++) {
        // The share is read back from the lifetime and has to explain the size as well: a life of
        // 2 seconds means a share of 0.5 and a size of 15, before scaling.
        const float share = (particles.lifetime[i] - 1) / 2;
        EXPECT_TRUE(share >= 0 && share < 1);
        EXPECT_NEAR(particles.size[i], (10 + 10 * share) * scale, 1e-3f);
        EXPECT_LE(particles.color[i].r, 254);
        EXPECT_EQ(particles.position[i], Vec3(5, 6, 7));
        EXPECT_EQ(particles.velocity[i], Vec3(0, 0, 1));
        seeds.insert(particles.randomSeed[i]);
    }
    // Each of the 40 new particles needs a seed of its own, or modules that draw by seed would
    // treat some alike.
    EXPECT_EQ(seeds.size(), 40u);

    // The same seed gives the same particles; no seed gives others each time.
    ParticleSystemParticles again;
    again.array_resize(50);
    // Winds the draws back to the start. The matrix differs this time, which must not matter to
    // the seeds.
    module.ResetSeed(emitter.settings);
    module.Start(emitter.settings, emitter.state, again, {}, 10, 0);
    EXPECT_EQ(again.randomSeed[49], particles.randomSeed[49]);
    emitter.settings.randomSeed = 0;
    module.ResetSeed(emitter.settings);
    const uint32_t first = module.random.x;
    module.ResetSeed(emitter.settings);
    EXPECT_NE(module.random.x, first);
}

TEST(InitialModule, TakesOverWhatAParentsParticleHandsOn) {
    Emitter emitter;
    emitter.particles.SetUsesAxisOfRotation();
    emitter.settings.lengthInSec = 10;
    InitialModule module;
    module.startSize = makeRamp(0, 8);
    SubEmitterInheritValues values;
    values.color = {127, 255, 255, 255};
    values.size = 3;
    values.rotation = 30;
    values.axisOfRotation = {1, 0, 0};
    values.lifetime = 0.5f;
    values.duration = 0.5f;
    module.SetInheritedParams(values);
    // At 9 of 10 seconds the size curve would give 7.2. The handed-on duration of 0.5 is used in
    // place of that time and gives 4, which is then multiplied by the handed-on size 3.
    module.Start(emitter.settings, emitter.state, emitter.particles, {}, 0, 9);
    EXPECT_EQ(emitter.particles.color[0], Color4(127, 255, 255, 255));
    EXPECT_FLOAT_EQ(emitter.particles.size[0], 3 * 4 * emitter.settings.GetRenderScale());
    // Rotation is added, not multiplied: 30 to the 1 that the module gives by default.
    EXPECT_FLOAT_EQ(emitter.particles.rotation[0], 31);
    EXPECT_EQ(emitter.particles.axisOfRotation[0], Vec3(1, 0, 0));
    EXPECT_FLOAT_EQ(emitter.particles.startLifetime[0], 0.5f);
}

TEST(InitialModule, PullsDownwardsInTheWorld) {
    Emitter emitter;
    InitialModule module;
    module.gravityModifier = 1;
    emitter.settings.globalScale = {1, 2, 1};
    emitter.particles.animatedVelocity[0] = {1, 1, 1};
    emitter.particles.rotationalSpeed[0] = 9;
    // Adds 9.8 · 0.5 s, times the scale of 2 along y. It also sets the animated velocity and the
    // rotational speed back to zero, so it has to run before the modules that add to them; after
    // them it would wipe out their work.
    module.Update(emitter.settings, emitter.state, emitter.particles, 0, 1, 0.5f);
    expectNear(emitter.particles.velocity[0], {0, -9.8f, 0});
    EXPECT_EQ(emitter.particles.animatedVelocity[0], Vec3());
    EXPECT_EQ(emitter.particles.rotationalSpeed[0], 0);

    emitter.settings.moveWithTransform = true;
    emitter.settings.globalScale = {1, 1, 1};
    // For particles in the emitter's space, gravity is turned back by the emitter's rotation, so
    // upside down it points along +y.
    emitter.turn(180);
    expectNear(module.GetGravity(emitter.settings, emitter.state), {0, 9.8f, 0});
}

TEST(InitialModule, RebuildsTheLivingOfAnEarlierEmission) {
    Emitter emitter(0);
    InitialModule module;
    module.startLifetime = makeConstant(2);
    // Two continuous particles, born 0.5 and 1 s after the emission's start, and a burst of one.
    ParticleSystemEmitReplay emission{
        .t = 0, .aliveTime = 1.2f, .accumulator = 0, .spacingTime = 0.5f, .emitCount = 3, .numContinuous = 2};
    module.GenerateProcedural(emitter.settings, emitter.state, emitter.particles, emission);
    ASSERT_EQ(emitter.particles.array_size(), 3u);
    // What is left of 2 seconds: 2 - 1.2 = 0.8 for the first, one spacing less, 0.3, for the
    // second. The burst takes no spacing and has 0.8 again.
    EXPECT_FLOAT_EQ(emitter.particles.lifetime[0], 0.8f);
    EXPECT_FLOAT_EQ(emitter.particles.lifetime[1], 0.3f);
    EXPECT_FLOAT_EQ(emitter.particles.lifetime[2], 0.8f);
    // Older than a whole life of 2 seconds, so nothing is added. The three from the first call
    // stay, as the method appends and doesn't empty the array.
    emission.aliveTime = 2.5f;
    module.GenerateProcedural(emitter.settings, emitter.state, emitter.particles, emission);
    EXPECT_EQ(emitter.particles.array_size(), 3u);
}

namespace {

// 200 particles around an emitter at the origin.
ParticleSystemParticles startShape(ShapeModule module, Vec3 scale = {1, 1, 1}, size_t count = 200) {
    Emitter emitter(0);
    emitter.state.emitterScale = scale;
    emitter.settings.randomSeed = 3;
    emitter.particles.array_resize(count);
    // The order matters: the initial module gives each particle its speed along z, and the shape
    // module then places it and turns that speed into its own direction.
    InitialModule().Start(emitter.settings, emitter.state, emitter.particles, {}, 0, 0);
    module.ResetSeed(emitter.settings);
    module.Start(emitter.settings, emitter.state, emitter.particles, {}, 0, 0);
    return emitter.particles;
}

// The checks below count on these numbers: radius 2, a cone of 30° and 6 long, and a box of 2 by 4
// without height.
ShapeModule makeShape(int type, float thickness = 1) {
    ShapeModule module;
    module.type = type;
    module.radius = 2;
    module.radiusThickness = thickness;
    module.angle = 30;
    module.length = 6;
    module.boxX = 2, module.boxY = 4, module.boxZ = 0;
    return module;
}

}  // namespace

TEST(ShapeModule, PlacesParticlesInItsShape) {
    const auto outwards = [](Vec3 p, Vec3 v) { return (p.normalized() - v).length() < 1e-3f; };
    // How far from the axis the side of the cone is at a height.
    const auto side = [](float z) { return 2 + z * std::tan(30 * 0.017453292f); };
    const auto across = [](Vec3 p) { return std::hypot(p.x, p.y); };
    struct Case {
        int type;
        float thickness;
        std::function<bool(Vec3, Vec3)> fits;
    };
    // A thickness of 0.5 leaves the shell between radius 1 and 2, one of 0 the surface alone.
    // Directions have length 1, the default speed, and those of a cone's base lean at most 30°, so
    // z is at least cos 30° = 0.866. Types 6 and 11 leave a particle as the initial module started
    // it.
    const std::vector<Case> cases = {
        {SphereVolume, 0.5f,
         [&](Vec3 p, Vec3 v) { return p.length() > 0.999f && p.length() < 2.001f && outwards(p, v); }},
        {SphereVolume, 0, [&](Vec3 p, Vec3) { return std::abs(p.length() - 2) < 1e-3f; }},
        {SphereSurface, 1,
         [&](Vec3 p, Vec3 v) { return std::abs(p.length() - 2) < 1e-3f && outwards(p, v); }},
        {HemisphereVolume, 1,
         [&](Vec3 p, Vec3 v) { return p.length() < 2.001f && p.z >= 0 && outwards(p, v); }},
        {HemisphereSurface, 1,
         [&](Vec3 p, Vec3 v) { return std::abs(p.length() - 2) < 1e-3f && p.z >= 0 && outwards(p, v); }},
        {ConeBase, 1, [&](Vec3 p, Vec3 v) { return p.z == 0 && across(p) < 2.001f && v.z > 0.86f; }},
        {Box, 1,
         [&](Vec3 p, Vec3 v) {
             return std::abs(p.x) <= 1 && std::abs(p.y) <= 2 && p.z == 0 && v == Vec3(0, 0, 1);
         }},
        {ConeBaseRim, 1,
         [&](Vec3 p, Vec3 v) {
             return p.z == 0 && std::abs(across(p) - 2) < 1e-3f && std::abs(v.z - 0.866f) < 1e-3f;
         }},
        {ConeVolume, 1, [&](Vec3 p, Vec3) { return p.z >= 0 && p.z < 6 && across(p) < side(p.z) + 1e-3f; }},
        {ConeSurface, 1,
         [&](Vec3 p, Vec3) { return p.z >= 0 && p.z < 6 && std::abs(across(p) - side(p.z)) < 1e-3f; }},
        {CircleArc, 1, [&](Vec3 p, Vec3 v) { return p.z == 0 && across(p) < 2.001f && outwards(p, v); }},
        {6, 1, [&](Vec3 p, Vec3 v) { return p == Vec3() && v == Vec3(0, 0, 1); }},
        {11, 1, [&](Vec3 p, Vec3 v) { return p == Vec3() && v == Vec3(0, 0, 1); }},
    };
    for (const Case& c : cases) {
        const auto particles = startShape(makeShape(c.type, c.thickness));
        Vec3 sum;
        for (size_t i = 0; i < particles.array_size(); i++) {
            EXPECT_TRUE(c.fits(particles.position[i], particles.velocity[i])) << c.type << " " << i;
            // 1/200 goes with the default count of startShape; change both together.
            sum += particles.position[i] * (1.f / 200);
        }
        // A half disc of radius 2 would have its centre 0.85 off the axis, so 0.6 tells a whole
        // turn from a half one and leaves room for chance.
        EXPECT_LT(std::hypot(sum.x, sum.y), 0.6f) << c.type;  // all around the axis

        // Random directions go everywhere, those of a cone's base within its angle.
        ShapeModule random = makeShape(c.type, c.thickness);
        random.randomDirection = true;
        const auto scattered = startShape(random);
        const auto velocities = std::pair(scattered.velocity.begin(), scattered.velocity.end());
        const auto back = std::count_if(velocities.first, velocities.second, [](Vec3 v) { return v.z < 0; });
        const bool keepsCone = c.type == ConeBase || c.type == ConeBaseRim || c.type == 6 || c.type == 11;
        // About 100 of 200 free directions point backwards, so 60 leaves room for chance. The
        // directions that keep to the cone, or stay along z, have none.
        EXPECT_EQ(back > 60, !keepsCone) << c.type;
    }
}

TEST(ShapeModule, StretchesPlacesAndKeepsTheSpeed) {
    const auto particles = startShape(makeShape(SphereSurface), {3, 1, 1});
    float widest = 0;
    for (const Vec3 p : particles.position) widest = std::max(widest, std::abs(p.x));
    // The radius of 2 times 3 is 6 along x; unscaled, no particle would get beyond 2.
    EXPECT_GT(widest, 5);
    for (const Vec3 v : particles.velocity) EXPECT_NEAR(v.length(), 1, 1e-4f);
}

TEST(ShapeModule, SpreadsABurstEvenlyOverTheArc) {
    ShapeModule module = makeShape(CircleArc, 0);
    module.burstSpread = true;
    module.spreadSpaceThickness = 0;
    const auto particles = startShape(module, {1, 1, 1}, 4);
    for (int i = 0; i < 4; i++) {
        // The modulo compares the last with the first, so the four steps of 90° have to close the
        // circle.
        const Vec3 p = particles.position[i], next = particles.position[(i + 1) % 4];
        expectNear(next, {-p.y, p.x, 0});  // a quarter on
    }
}

TEST(ShapeModule, KnowsHowFarParticlesReach) {
    // The box goes in with the way of the particles alone, 10 along z, and comes out with the
    // shape added to it.
    engine::AABB box{{}, {0, 0, 10}};
    makeShape(ConeVolume).CalculateProceduralBounds(box, {1, 1, 1}, {0, 10});
    // 2 + 6 · sin 30° across, and 10 times the sine further on.
    expectNear(box.max, {10, 10, 6 * 0.8660254f + 10});
    expectNear(box.min, {-10, -10, 0});
}

TEST(EmissionModule, EmitsByTimeAndCarriesTheRest) {
    ParticleSystemReadOnlyState settings;
    ParticleSystemEmissionState state;
    ParticleSystemEmissionData data;
    data.rate = makeConstant(16);
    uint64_t amount, continuous;
    std::vector<uint64_t> amounts;
    for (int i = 0; i < 4; i++) {
        // 16 per second is half a particle in 1/32 s. The half is carried over in state, so every
        // second call emits one. These fractions are exact in floats, so no particle is lost to
        // rounding.
        EmissionModule::Emit(settings, state, amount, continuous, data, {}, i / 32.f, (i + 1) / 32.f,
                             1 / 32.f, 5);
        amounts.push_back(amount);
    }
    EXPECT_EQ(amounts, (std::vector<uint64_t>{0, 1, 0, 1}));
    EXPECT_FLOAT_EQ(state.particleSpacing, 2);

    // Over the end of the cycle: a quarter second each before and after it.
    EmissionModule::Emit(settings, state, amount, continuous, data, {}, 4.75f, 0.25f, 0.5f, 5);
    EXPECT_EQ(amount, 8u);
}

TEST(EmissionModule, FiresBurstsOnceACycle) {
    ParticleSystemReadOnlyState settings;
    ParticleSystemEmissionState state;
    ParticleSystemEmissionData data;
    data.rate = makeConstant(0);
    data.burstTimes = {0, 0.5f, 2, 0};
    data.burstParticleCounts = {1, 10, 100, 1000};
    // The fourth burst, 1000 at time 0, lies behind the count and must not fire.
    data.m_BurstCount = 3;
    struct Step {
        float t0, t1;
        uint64_t amount;
    };
    // A step takes in its start but not its end: the burst at 0.5 fires in the step from 0.5, not
    // in the one up to it. The last step runs over the cycle's end, so the burst at 2 and the next
    // cycle's at 0 give 100 + 1.
    for (const Step& step : std::vector<Step>{
             {0, 0, 0}, {0, 0.25f, 1}, {0.25f, 0.5f, 0}, {0.5f, 0.75f, 10}, {1.75f, 2, 0}, {2, 0.25f, 101}}) {
        uint64_t amount, continuous;
        EmissionModule::Emit(settings, state, amount, continuous, data, {}, step.t0, step.t1, 0.25f, 2);
        EXPECT_EQ(amount, step.amount) << step.t0;
        EXPECT_EQ(continuous, 0u);
    }
}

TEST(EmissionModule, EmitsByTheWayOfTheEmitter) {
    ParticleSystemReadOnlyState settings;
    settings.globalScale = {2, 2, 2};
    ParticleSystemEmissionState state;
    ParticleSystemEmissionData data;
    data.type = 1;
    data.m_BurstCount = 1;
    uint64_t amount, continuous;
    // The way of 4 is measured in the emitter's scale, 4 / 2 = 2, and makes 2 particles at the
    // default rate. The burst that is turned on adds none.
    EmissionModule::Emit(settings, state, amount, continuous, data, {4, 0, 0}, 0, 1, 1, 5);
    EXPECT_EQ(amount, 2u);
}

TEST(StartModules, BringSettingsIntoTheirLimits) {
    InitialModule initial;
    initial.startLifetime = makeConstant(0);
    initial.startSize = makeConstant(-1);
    initial.maxNumParticles = -5;
    initial.CheckConsistency();
    EXPECT_FLOAT_EQ(initial.startLifetime.scalar, 0.05f);
    // The rebuilt form of the curve has to follow the raised scalar, or evaluating it would still
    // give the old 0.
    EXPECT_FLOAT_EQ(initial.startLifetime.polyCurves.max.Evaluate(0.5f), 0.05f);
    EXPECT_EQ(initial.startSize.scalar, 0);
    EXPECT_EQ(initial.maxNumParticles, 0);

    ShapeModule shape;
    shape.type = 15, shape.angle = 120, shape.radius = 0, shape.length = -1, shape.boxY = -1;
    shape.CheckConsistency();
    EXPECT_EQ(std::tuple(shape.type, shape.angle, shape.radius, shape.length, shape.boxY),
              std::tuple(11, 90, 0.01f, 0, 0));

    EmissionModule emission;
    // There are four slots for bursts, so a larger count would lead a loop over them beyond the
    // arrays.
    emission.data.m_BurstCount = 200;
    emission.data.burstTimes[3] = -1;
    emission.CheckConsistency();
    EXPECT_EQ(emission.data.m_BurstCount, 4);
    EXPECT_EQ(emission.data.burstTimes[3], 0);
}
