// What particle systems do as time passes.

#include <cmath>

#include "kparticle/Rand.h"
#include "kparticle/Systems.h"

using namespace engine;
using namespace KQV;

using Simulation = Systems;

// The frame time times the speed is cut into equal steps of at most 0.03. So 0.031 needs two
// steps, and 0.1 needs four of 0.025. At a speed of 0 or below nothing moves. Velocity grows
// before the position does, which is why the sum starts at 1: for 0.1 the fall is 9.8 * 0.025² *
// 10, about 0.061.
TEST_F(Simulation, LongFramesTakeEqualSteps) {
    // A particle that falls from rest gets g · step² · (1 + 2 + … + n) down.
    const struct {
        float frame, speed;
        int steps;
    } cases[] = {{0.03f, 1, 1}, {0.031f, 1, 2}, {0.1f, 1, 4}, {0.05f, 2, 4}, {0.1f, 0, 0}, {0.1f, -1, 0}};
    for (const auto& [frame, speed, steps] : cases) {
        KParticleSystem& system = add();
        system.setSpeed(speed);
        system.setInitialModuleGravityModifier(1);
        ParticleSystemParticle particle;
        particle.lifetime = particle.startLifetime = 10;
        system.particles.AddParticle(particle);
        screen.show(frame);
        const float step = steps ? frame * speed / static_cast<float>(steps) : 0;
        const auto sum = static_cast<float>(steps * (steps + 1) / 2);
        EXPECT_NEAR(system.particles.position[0].y, -9.8f * step * step * sum, 1e-5) << frame;
        EXPECT_NEAR(system.particles.lifetime[0], 10 - step * static_cast<float>(steps), 1e-5) << frame;
        // Takes the system out, so that the next frame moves only the one of the next case.
        system.removeFromParent();
    }
}

TEST_F(Simulation, AFrameEndsAtAnySpeed) {
    KParticleSystem& system = add();
    // 0.1 s at this speed are 100 million seconds, or over three billion steps of 0.03. The test
    // only comes to an end if the work per frame is limited.
    system.setSpeed(1e9f);
    system.setEmissionModuleRate({10});
    screen.show(0.1f);
    EXPECT_GT(system.GetParticleCount(), 0u);
}

TEST_F(Simulation, WaitsForTheDelayAtEveryStart) {
    KParticleSystem& system = add();
    system.setStartDelay(1);
    system.setEmissionModuleRate({40});
    // Starts over, so that the delay set after add() counts from its beginning.
    system.ClearAndPlayGroup();
    // Frames of 0.25 add up to exactly 1 in floats, so the delay ends at a frame's end. The
    // system's own time stands still meanwhile, and the next 0.25 s at a rate of 40 give 10
    // particles.
    run(1, 0.25f);
    EXPECT_EQ(system.GetParticleCount(), 0u);
    EXPECT_EQ(system.state.time, 0);
    run(0.25f, 0.25f);
    EXPECT_NEAR(static_cast<double>(system.GetParticleCount()), 10, 1);
}

// Emission ends at 0.5 s and the time stays there, but the system plays on while particles live.
// The last are born by 0.5 and live 0.3, so at 0.9 none is left and the system has gone from the
// manager's list. Play() must bring it back.
TEST_F(Simulation, AOneShotSystemEndsWithItsLastParticle) {
    KParticleSystem& system = add();
    system.setLooping(false);
    system.setLengthInSec(0.5f);
    system.setInitialModuleLifetime({0.3f});
    system.setEmissionModuleRate({50});
    run(0.6f);
    EXPECT_EQ(system.state.time, 0.5f);
    EXPECT_TRUE(system.IsPlaying());
    EXPECT_GT(system.GetParticleCount(), 0u);
    run(0.3f);
    EXPECT_FALSE(system.IsPlaying());
    EXPECT_EQ(system.managerIndex, -1);

    system.Play();
    run(0.1f);
    EXPECT_GT(system.GetParticleCount(), 0u);
}

TEST_F(Simulation, CyclesRepeatWithTheirBursts) {
    KParticleSystem& system = add();
    // A length of 0 is raised above the longest step, 0.03, so that one step cannot run through
    // several cycles.
    system.setLengthInSec(0);
    EXPECT_GT(system.GetLengthInSec(), 0.03f) << "longer than a step";
    system.setLengthInSec(0.05f);
    EXPECT_EQ(system.GetLengthInSec(), 0.05f);
    system.setLengthInSec(1);
    system.setEmissionModuleBurstData({{{0, 4}, {0.5f, 3}}});
    // After 2.4 s two cycles are complete and the third is at 0.4. Bursts came at 0, 0.5, 1, 1.5
    // and 2, which makes 18 particles.
    run(2.4f, 0.1f);
    EXPECT_EQ(system.state.cycleCount, 2);
    EXPECT_NEAR(system.state.time, 0.4f, 1e-4);
    EXPECT_EQ(system.GetParticleCount(), 4u + 3 + 4 + 3 + 4);
    // The next second would bring bursts of 3 and 4, 25 in total, so the limit cuts the last one
    // short.
    system.setInitialModuleMaxNumParticles(20);
    run(1);
    EXPECT_EQ(system.GetParticleCount(), 20u);
}

TEST_F(Simulation, ParticlesInTheWorldAreSpreadAlongTheWay) {
    for (const float speed : {1.0f, 0.5f, 2.0f}) {
        KParticleSystem& system = add();
        system.setSpeed(speed);
        system.setUseLocalSpace(false);
        // The rate counts in the system's time, which passes at its speed: 100 / speed * 0.1 *
        // speed is 10 particles in each case.
        system.setEmissionModuleRate({100 / speed});
        screen.show(0.1f);
        // The first frame only gives the way a starting point at 0. Its particles go, so that
        // those counted below come from the move alone.
        system.Clear(false);
        system.setPosition(10, 0);
        screen.show(0.1f);
        ASSERT_NEAR(static_cast<double>(system.GetParticleCount()), 10, 1);
        std::vector<float> places;
        for (const Vec3 position : system.particles.position) places.push_back(position.x);
        // The order in the arrays need not follow the way. Ten particles over 10 units lie about 1
        // apart.
        std::sort(places.begin(), places.end());
        for (size_t i = 1; i < places.size(); ++i) EXPECT_NEAR(places[i] - places[i - 1], 1, 0.35) << speed;
        EXPECT_GE(places.front(), -0.01f);
        EXPECT_LE(places.back(), 10.01f);
    }
}

TEST_F(Simulation, JumpsBeforeTheStartAndInPausesLeaveNoTrail) {
    KParticleSystem& system = add();
    system.setUseLocalSpace(false);
    system.setEmissionModuleRate({100});
    // The first place is set before any frame was shown, the second while the system is paused. In
    // both cases the particles must appear exactly at x and not between the old place and the new
    // one.
    for (const float x : {200.0f, 300.0f}) {
        system.setPositionX(x);
        system.ResumeTree();
        screen.show(0.1f);
        ASSERT_GT(system.GetParticleCount(), 0u);
        for (const Vec3 position : system.particles.position) EXPECT_EQ(position.x, x);
        system.Clear(false);
        system.PauseTree();
    }
}

TEST_F(Simulation, ParticlesTakeOverTheVelocityOfAnEmitterThatMovedBeforeItsStart) {
    KParticleSystem& system = add();
    system.setUseLocalSpace(false);
    system.setInitialModuleInheritVelocity(1);
    system.setEmissionModuleBurstData({{{0, 1}}});
    system.setStartDelay(0.1f);
    system.Play();
    for (int i = 1; i <= 10; ++i) {
        // 2 units in 0.02 s are a velocity of 100. The burst comes after about five frames, so the
        // movement must be followed during the delay as well.
        system.setPositionX(static_cast<float>(2 * i));
        screen.show(0.02f);
    }
    ASSERT_EQ(system.GetParticleCount(), 1u);
    EXPECT_NEAR(system.particles.velocity[0].x, 100, 1e-3);
}

// A negative scale turns the axes into their mirror image, which can flip a direction taken from
// the matrix. One system gets the mirroring from the node above it, the other from its own scale,
// with both kinds of space and three scaling modes.
TEST_F(Simulation, MirroredSystemsShootUpwardsToo) {
    for (const bool isLocal : {true, false}) {
        for (const int scalingMode : {0, 1, 2}) {
            Node* const above = Node::create();
            above->setScaleX(-1);
            screen.scene->addChild(above);
            KParticleSystem &below = add(above), &alone = add();
            alone.setScaleX(-1);
            for (KParticleSystem* system : {&below, &alone}) {
                system->setRotation3D({-90, 0, 0});  // turns the z axis upwards
                system->setUseLocalSpace(isLocal);
                system->setScalingMode(scalingMode);
                system->setInitialModuleSpeed({50});
                system->setEmissionModuleBurstData({{{0, 1}}});
            }
            screen.show(0.02f);
            for (KParticleSystem* system : {&below, &alone}) {
                ASSERT_EQ(system->GetParticleCount(), 1u);
                Vec3 position, velocity;
                // The stored velocity may be in the system's own space. This call gives both
                // values as seen from outside, where y points upwards.
                CalculatePositionAndVelocity(position, velocity, system->readOnlyState, system->state,
                                             system->particles, 0);
                EXPECT_NEAR(velocity.y, 50, 1e-3) << isLocal << scalingMode;
            }
        }
    }
}

// With this emission type the rate counts per unit of way, not per second. A second at rest gives
// nothing, and 10 moves of 4 units at 0.5 give 20 particles. After Stop() the way no longer
// counts, but the living particles stay.
TEST_F(Simulation, TheWayOfTheEmitterCountsUntilItStops) {
    KParticleSystem& system = add();
    system.setUseLocalSpace(false);
    system.setEmissionModuleType(1);
    system.setEmissionModuleRate({0.5f});
    const auto move = [&] {
        for (int i = 0; i < 10; ++i) {
            system.setPositionX(system.getPositionX() + 4);
            screen.show(0.02f);
        }
    };
    run(1);
    EXPECT_EQ(system.GetParticleCount(), 0u);
    move();
    EXPECT_EQ(system.GetParticleCount(), 20u);
    system.Stop();
    move();
    EXPECT_EQ(system.GetParticleCount(), 20u);
}

TEST_F(Simulation, TheSameSeedGivesTheSameParticles) {
    // Sets the global seed to a known value first, so that the outcome does not depend on tests
    // that ran before.
    ResetGlobalRandomSeed();
    EXPECT_EQ(GetGlobalRandomSeed(), 4920u);
    const auto particles = [this](uint32_t seed) {
        KParticleSystem& system = add();
        system.setRandomSeed(seed);
        system.setShapeModuleEnabled(true);
        system.setInitialModuleSpeed(between(50, 10));
        system.setEmissionModuleRate({100});
        // Plays from the beginning, after the seed and the settings are in place.
        system.ClearAndPlayGroup();
        run(0.5f);
        std::vector<float> places;
        for (const Vec3 position : system.particles.position) places.push_back(position.x);
        return places;
    };
    const auto first = particles(5);
    EXPECT_EQ(particles(5), first);
    EXPECT_NE(particles(6), first);
    // A seed of 0 stands for a different one at each start, so two runs must not match.
    EXPECT_NE(particles(0), particles(0));
}

// Drives the updates by hand, because the last argument of Update1() picks the way by age. The
// burst is not aged in the step that emits it, so 49 of 50 steps count: 0.98 s. The formula g·t²/2
// gives a fall of 4.71, while adding up steps would give 4.80, which the tolerance of 0.01 tells
// apart.
TEST_F(Simulation, ParticlesCanBeWorkedOutFromTheirAgeAlone) {
    KParticleSystem& system = add();
    system.setInitialModuleSpeed({0});
    system.setInitialModuleGravityModifier(1);
    system.setEmissionModuleBurstData({{{0, 3}}});
    for (int i = 0; i < 50; ++i) {
        KParticleSystem::Update0(system, 0.02f);
        KParticleSystem::Update1(system, system.particles, 0.02f, false, true);
    }
    ASSERT_EQ(system.GetParticleCount(), 3u);
    EXPECT_NEAR(system.particles.position[0].y, -9.8 * 0.98 * 0.98 / 2, 0.01);
    EXPECT_NEAR(system.particles.velocity[0].y, -9.8 * 0.98, 0.01);
}

TEST_F(Simulation, BoundsFollowSettingsOrParticles) {
    KParticleSystem& system = add();
    system.setShapeModuleEnabled(true);
    system.setShapeModuleType(Box);
    system.setShapeModuleBoxX(20);
    system.setShapeModuleBoxY(10);
    screen.show(0.02f);
    EXPECT_EQ(system.state.bounds.max, Vec3());
    // Put in by hand far outside the box. The bounds still come from the settings, half of 20 and
    // half of 10, until the flag below makes them follow the particles.
    system.particles.AddParticle({.position = {50, 0, 0}, .lifetime = 5, .startLifetime = 5});
    screen.show(0.02f);
    EXPECT_NEAR(system.state.bounds.max.x, 10, 1e-4);
    EXPECT_NEAR(system.state.bounds.min.y, -5, 1e-4);
    system.state.proceduralBlocked = true;
    screen.show(0.02f);
    EXPECT_EQ(system.state.bounds.min.x, 50);
}

// ---- The list of those that move

TEST_F(Simulation, TheListClosesItsGaps) {
    KParticleSystem &first = add(), &second = add(), &third = add();
    screen.show(0.02f);
    const int gap = first.managerIndex;
    first.RemoveFromManager();
    // A second removal must change nothing, above all not take out whoever now sits in the old
    // slot.
    first.RemoveFromManager();
    EXPECT_EQ(first.managerIndex, -1);
    // The last system moves into the gap, so its index has to change with it; the loop checks that
    // list and indices agree.
    EXPECT_EQ(third.managerIndex, gap);
    for (const KParticleSystem* system : {&second, &third})
        EXPECT_EQ(gParticleSystemManager.systems.at(static_cast<size_t>(system->managerIndex)), system);
    third.removeFromParent();
    second.removeFromParent();
    EXPECT_TRUE(gParticleSystemManager.systems.empty());
}

// The events go to the child but must reach the root above it too. The third system hangs below a
// plain node, which separates it from the group, so it goes on while the others pause.
TEST_F(Simulation, TimelinesSteerWholeGroups) {
    KParticleSystem& root = add();
    KParticleSystem& child = add(&root);
    Node* const other = Node::create();
    root.addChild(other);
    KParticleSystem& apart = add(other);
    for (KParticleSystem* system : {&root, &child, &apart}) system->setEmissionModuleRate({100});
    run(0.2f);

    // The codes that triggerLumoraTimelineEvent() takes, from Play as 1 to Resume as 4.
    enum { Play = 1, Clear, Pause, Resume };
    child.triggerLumoraTimelineEvent(Pause);
    const size_t count = root.GetParticleCount(), countApart = apart.GetParticleCount();
    run(0.2f);
    EXPECT_EQ(root.GetParticleCount(), count);
    EXPECT_GT(apart.GetParticleCount(), countApart);
    child.triggerLumoraTimelineEvent(Resume);
    run(0.2f);
    EXPECT_GT(root.GetParticleCount(), count);
    child.triggerLumoraTimelineEvent(Clear);
    EXPECT_EQ(root.GetParticleCount(), 0u);
    EXPECT_EQ(child.GetParticleCount(), 0u);

    root.setPlayOnAwake(false);
    root.StopAndClearGroup();
    run(0.2f);
    EXPECT_EQ(root.GetParticleCount(), 0u);
    // The event must start the group although it does not play by itself, and must leave that
    // setting as it was.
    child.triggerLumoraTimelineEvent(Play);
    run(0.2f);
    EXPECT_GT(root.GetParticleCount(), 0u);
    EXPECT_FALSE(root.readOnlyState.playOnAwake);
}
