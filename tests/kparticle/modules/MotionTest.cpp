// What moves and turns particles during their life.

#include "kparticle/modules/ClampVelocityModule.h"
#include "kparticle/modules/ExternalForcesModule.h"
#include "kparticle/modules/ForceModule.h"
#include "kparticle/modules/Particles.h"
#include "kparticle/modules/RotationBySpeedModule.h"
#include "kparticle/modules/RotationModule.h"
#include "kparticle/modules/VelocityModule.h"

using namespace KQV;
using engine::Vec3;

namespace {

// Keeps `x`, but in a form that has to be evaluated key by key.
MinMaxCurve asKeys(MinMaxCurve curve) {
    curve.isOptimized = false;
    return curve;
}

// Fits a module with fields x, y and z. Its other fields keep their defaults, so a test that
// depends on one has to set it afterwards.
template <class Module>
Module makeAxes(const MinMaxCurve& x, const MinMaxCurve& y, const MinMaxCurve& z) {
    Module module;
    module.x = x, module.y = y, module.z = z;
    return module;
}

}  // namespace

TEST(RotationModule, TurnsByItsCurve) {
    for (const MinMaxCurve& curve : {makeConstant(90), makeRamp(0, 180), asKeys(makeRamp(0, 180))}) {
        Emitter emitter;
        RotationModule module;
        module.curve = curve;
        module.Update(emitter.settings, emitter.state, emitter.particles, 0, 1);
        EXPECT_FLOAT_EQ(emitter.particles.rotationalSpeed[0], 90);
    }

    // In one go: half of a life of 2 seconds, the ramp's first quarter of area.
    for (const MinMaxCurve& curve : {makeRamp(0, 180), asKeys(makeRamp(0, 180))}) {
        Emitter emitter;
        RotationModule module;
        module.curve = curve;
        module.UpdateProcedural(emitter.state, emitter.particles);
        // The area under 180 · t up to 0.5 is 22.5; times the life of 2 seconds that is 45.
        EXPECT_NEAR(emitter.particles.rotation[0], 45, 1e-3f);
    }
}

TEST(RotationModule, GivesEachParticleItsOwnShareForLife) {
    Emitter emitter(20);
    RotationModule module;
    module.curve = makeBetween(10, 20);
    module.Update(emitter.settings, emitter.state, emitter.particles, 0, 20);
    // Has to be a copy, since the next Update adds to the same array.
    const auto speeds = emitter.particles.rotationalSpeed;
    EXPECT_NE(speeds[3], speeds[4]);
    module.Update(emitter.settings, emitter.state, emitter.particles, 0, 20);
    for (int i = 0; i < 20; i++) {
        EXPECT_TRUE(speeds[i] >= 10 && speeds[i] < 20);
        // Exactly twice: the share belongs to the particle, not to the call, so the second Update
        // adds the same speed again.
        EXPECT_EQ(emitter.particles.rotationalSpeed[i], 2 * speeds[i]);
    }
}

TEST(RotationBySpeedModule, TurnsFastParticlesFaster) {
    RotationBySpeedModule module;
    module.range = {0, 10};
    module.curve = makeRamp(0, 90);
    // Speed 5 is halfway through the range and gives 45; speed 20 lies beyond it and is held at
    // the ramp's end. The length of the velocity counts, not its sign.
    for (const auto& [speed, turn] : {std::pair(0, 0), {5, 45}, {20, 90}}) {
        Emitter emitter;
        emitter.particles.velocity[0] = {0, static_cast<float>(-speed), 0};
        module.Update(emitter.settings, emitter.state, emitter.particles, 0, 1);
        EXPECT_NEAR(emitter.particles.rotationalSpeed[0], turn, 1e-3f);
    }
    module.range = {5, 5};
    module.CheckConsistency();
    // A range without width can't be mapped onto the curve, so its upper end is moved up by 0.001.
    EXPECT_FLOAT_EQ(module.range.y, 5.001f);
}

TEST(VelocityModule, AddsAVelocityInItsOwnSpace) {
    struct Case {
        bool particlesInWorld, curvesInWorld;
        Vec3 velocity;
    };
    // The emitter is turned by 90°.
    for (const Case& c : std::vector<Case>{{true, true, {2, 3, 4}},
                                           {false, false, {2, 3, 4}},
                                           {true, false, {-3, 2, 4}},
                                           {false, true, {3, -2, 4}}}) {
        for (const auto& y : {makeConstant(3), makeRamp(1, 5), asKeys(makeRamp(1, 5))}) {
            Emitter emitter;
            emitter.turn(90);
            // With moveWithTransform the particles live in the emitter's space. The velocity is
            // turned only if the two spaces differ: (2, 3, 4) becomes (-3, 2, 4) on the way out to
            // the world and (3, -2, 4) on the way in.
            emitter.settings.moveWithTransform = !c.particlesInWorld;
            auto module = makeAxes<VelocityModule>(makeConstant(2), y, makeConstant(4));
            module.inWorldSpace = c.curvesInWorld;
            module.Update(emitter.settings, emitter.state, emitter.particles, 0, 1);
            expectNear(emitter.particles.animatedVelocity[0], c.velocity);
            EXPECT_EQ(emitter.particles.velocity[0], Vec3());
        }
    }
}

// Scene files give constants without any key.
TEST(VelocityModule, KeepsConstantsBesideACurve) {
    MinMaxCurve constant;
    // Without keys, Rebuild has only scalar to go by. The constants must hold even when y needs a
    // curve to be evaluated.
    constant.curves = {};
    constant.scalar = 7;
    constant.Rebuild();
    for (const auto& y : {makeRamp(0, 2), asKeys(makeRamp(0, 2))}) {
        Emitter emitter;
        makeAxes<VelocityModule>(constant, y, constant)
            .Update(emitter.settings, emitter.state, emitter.particles, 0, 1);
        expectNear(emitter.particles.animatedVelocity[0], {7, 1, 7});
    }
}

TEST(VelocityModule, MovesInOneGoAndKnowsItsReach) {
    for (const auto& x : {makeRamp(0, 4), asKeys(makeRamp(0, 4))}) {
        Emitter emitter;
        auto module = makeAxes<VelocityModule>(x, makeConstant(-1), makeConstant(0));
        module.UpdateProcedural(emitter.settings, emitter.state, emitter.particles);
        // After 1 of 2 seconds the ramp's area is 0.5, so x is 2 · 0.5 = 1. The velocity is that
        // of the moment, 4 · 0.5 = 2.
        expectNear(emitter.particles.position[0], {1, -1, 0});
        expectNear(emitter.particles.animatedVelocity[0], {2, -1, 0});

        engine::AABB box;
        // In 3 seconds x covers 3 · 2 = 6 and y covers -3; the starting point belongs to the box
        // too.
        module.CalculateProceduralBounds(box, emitter.state.localToWorld, 3);
        expectNear(box.min, {0, -3, 0});
        expectNear(box.max, {6, 0, 0});
        emitter.turn(90);
        module.inWorldSpace = true;
        // World curves are brought into the emitter's space, where (x, y) becomes (y, -x). The box
        // is written afresh: its old reach of 6 along x is gone.
        module.CalculateProceduralBounds(box, emitter.state.localToWorld, 3);
        expectNear(box.min, {-3, -6, 0});
        expectNear(box.max, {0, 0, 0});
    }
}

TEST(ForceModule, Accelerates) {
    Emitter emitter;
    emitter.turn(90);
    auto module = makeAxes<ForceModule>(makeConstant(2), makeRamp(0, 2), makeConstant(0));
    module.Update(emitter.settings, emitter.state, emitter.particles, 0, 1, 0.5f);
    // Half a second of (2, 1) makes (1, 0.5) along the emitter's axes, which is (-0.5, 1) in the
    // world.
    expectNear(emitter.particles.velocity[0], {-0.5f, 1, 0});

    // A whole life of 2 seconds at once.
    for (const auto& x : {makeConstant(1), asKeys(makeConstant(1))}) {
        Emitter old;
        // Nothing is left of the life, so the full 2 seconds count: the way is 1/2 · 1 · 2² = 2
        // and the speed 1 · 2 = 2.
        old.particles.lifetime[0] = 0;
        makeAxes<ForceModule>(x, makeConstant(0), makeConstant(0))
            .UpdateProcedural(old.settings, old.state, old.particles);
        expectNear(old.particles.position[0], {2, 0, 0});
        expectNear(old.particles.velocity[0], {2, 0, 0});
    }
    engine::AABB box;
    module.CalculateProceduralBounds(box, {}, 2);
    EXPECT_NEAR(box.max.x, 4, 1e-4f);
}

TEST(ForceModule, MayDrawItsShareAnewInEachStep) {
    auto module = makeAxes<ForceModule>(makeBetween(0, 1), makeConstant(0), makeConstant(0));
    for (const bool anew : {false, true}) {
        Emitter emitter(2);
        // With equal seeds both particles get the same share for life, so a difference between
        // them can only come from a fresh draw.
        emitter.particles.randomSeed[1] = emitter.particles.randomSeed[0];
        module.randomizePerFrame = anew;
        module.Update(emitter.settings, emitter.state, emitter.particles, 0, 2, 1);
        const float first = emitter.particles.velocity[0].x;
        EXPECT_EQ(emitter.particles.velocity[1].x != first, anew);
        module.Update(emitter.settings, emitter.state, emitter.particles, 0, 1, 1);
        EXPECT_EQ(emitter.particles.velocity[0].x != 2 * first, anew);
    }
}

TEST(ClampVelocityModule, LimitsTheSpeed) {
    struct Case {
        float limit, dampen, speed, result;
    };
    // dampen is the share of the excess that is taken away: of 8 - 5 = 3 a half goes, which leaves
    // 6.5. A speed below the limit isn't raised to it.
    for (const Case& c : std::vector<Case>{{5, 1, 8, 5}, {5, 0.5f, 8, 6.5f}, {5, 0, 8, 8}, {5, 1, 4, 4}}) {
        Emitter emitter;
        emitter.particles.velocity[0] = {0, -c.speed, 0};
        ClampVelocityModule module;
        module.magnitude = makeConstant(c.limit);
        module.dampen = c.dampen;
        module.drag = makeConstant(0);
        module.Update(emitter.settings, emitter.state, emitter.particles, 0, 1, 1 / 30.f);
        EXPECT_FLOAT_EQ(emitter.particles.velocity[0].y, -c.result);
    }
}

TEST(ClampVelocityModule, LimitsAlongTheAxesOfItsSpace) {
    auto module = makeAxes<ClampVelocityModule>(makeConstant(2), makeConstant(100), makeConstant(100));
    module.separateAxis = true;
    module.drag = makeConstant(0);
    // The emitter is turned by 90°: its x axis is the world's y axis.
    for (const bool particlesInWorld : {true, false}) {
        for (const bool limitsInWorld : {true, false}) {
            Emitter emitter;
            emitter.turn(90);
            emitter.settings.moveWithTransform = !particlesInWorld;
            emitter.particles.velocity[0] = {5, 6, 0};
            emitter.particles.animatedVelocity[0] = {0, 1, 0};
            module.inWorldSpace = limitsInWorld;
            module.Update(emitter.settings, emitter.state, emitter.particles, 0, 1, 1);
            // The limit holds for the sum of both velocities, (5, 7), but only velocity is
            // changed. In the same space x falls from 5 to 2. Otherwise the limited axis is the
            // particle's y: 7 falls to 2, and less the animated 1 that leaves 1.
            expectNear(emitter.particles.velocity[0],
                       particlesInWorld == limitsInWorld ? Vec3(2, 6, 0) : Vec3(5, 1, 0));
        }
    }
}

TEST(ClampVelocityModule, DragSlowsDownToRest) {
    struct Case {
        bool bySize, bySpeed;
        float result;
    };
    // Drag 2 over 0.1 s takes 0.2. By size this is multiplied by the area of a circle of radius 1,
    // half the size; by speed it is multiplied by 4² = 16, and 4 - 3.2 = 0.8.
    for (const Case& c :
         std::vector<Case>{{false, false, 3.8f}, {true, false, 4 - 0.2f * 3.1415927f}, {false, true, 0.8f}}) {
        Emitter emitter;
        emitter.particles.size[0] = 2;
        emitter.particles.velocity[0] = {4, 0, 0};
        ClampVelocityModule module;
        module.dampen = 0;
        module.drag = makeConstant(2);
        module.multiplyDragByParticleSize = c.bySize;
        module.multiplyDragByParticleVelocity = c.bySpeed;
        module.Update(emitter.settings, emitter.state, emitter.particles, 0, 1, 0.1f);
        EXPECT_FLOAT_EQ(emitter.particles.velocity[0].x, c.result);
        // A step this long would take far more than the speed that is left. The particle has to
        // stop at zero and not fly backwards.
        module.Update(emitter.settings, emitter.state, emitter.particles, 0, 1, 100);
        EXPECT_EQ(emitter.particles.velocity[0], Vec3());
    }
}

TEST(Forces, PullAndPush) {
    Emitter emitter(3);
    emitter.particles.position[1] = {1, 0, 0};
    emitter.particles.position[2] = {0, 3, 0};
    // Radius 2, strength 4. At half the radius three quarters of the strength are left, so 3 · 0.5
    // s = 1.5 towards the centre. The particle in the centre has no direction to be pulled in, and
    // the one at distance 3 is out of reach.
    ApplyRadialForce(emitter.particles, 0, 3, {}, 2, 4, 0.5f);
    EXPECT_EQ(emitter.particles.velocity[0], Vec3());
    expectNear(emitter.particles.velocity[1], {-1.5f, 0, 0});
    EXPECT_EQ(emitter.particles.velocity[2], Vec3());
    ApplyDirectionalForce(emitter.particles, 0, 1, {}, {0, 2, 0}, 0, 3, 0.5f);
    // 2 · 3 · 0.5 = 3: the length of the given vector counts, it isn't brought to 1.
    EXPECT_EQ(emitter.particles.velocity[0], Vec3(0, 3, 0));
}
