// Systems that emit at the particles of the system above them.

#include "kparticle/Systems.h"

using namespace engine;
using namespace KQV;

// The parent gets its one particle by hand, so the place, speed and end of life that the children
// react to are known beforehand: it starts at x = 30 and moves 5 units per second. A child is a
// system directly below the parent with its sub-emitter module switched on.
class SubEmitters : public Systems {
protected:
    // One particle at (30, 0) that lives for a while.
    KParticleSystem& addParent(float lifetime) {
        KParticleSystem& parent = add();
        ParticleSystemParticle particle;
        particle.position = {30, 0, 0};
        particle.velocity = {5, 0, 0};
        particle.lifetime = particle.startLifetime = lifetime;
        // Size and colour are unusual values, so a child that takes them over can be told from one
        // with its own.
        particle.size = 8;
        particle.color = {100, 200, 255, 255};
        parent.particles.AddParticle(particle);
        return parent;
    }

    KParticleSystem& addChild(KParticleSystem& parent, ParticleSystemSubType type) {
        KParticleSystem& child = add(&parent);
        child.setSubEmitterModuleEnabled(true);
        child.setSubEmitterModuleSubEmitterType(type);
        return child;
    }
};

// The delay counts for the particle, and the rate ends with its life: 2 - 0.51 leaves 1.49 s,
// about 15 particles at a rate of 10, plus the burst of 100.
TEST_F(SubEmitters, LivingParticlesEmitAllTheirLife) {
    KParticleSystem& parent = addParent(2);
    KParticleSystem& child = addChild(parent, Birth);
    child.setEmissionModuleRate({10});
    child.setEmissionModuleBurstData({{{0, 100}}});
    child.setStartDelay(0.51f);  // within a step
    run(0.5f);
    EXPECT_EQ(child.GetParticleCount(), 0u);
    run(1.7f);
    EXPECT_EQ(parent.GetParticleCount(), 0u);
    EXPECT_NEAR(static_cast<double>(child.GetParticleCount()), 115, 1);
}

TEST_F(SubEmitters, KeepToTheirLimit) {
    KParticleSystem& child = addChild(addParent(2), Birth);
    // Would give 500 particles in half a second, ten times the limit.
    child.setEmissionModuleRate({1000});
    child.setInitialModuleMaxNumParticles(50);
    run(0.5f);
    EXPECT_EQ(child.GetParticleCount(), 50u);
}

TEST_F(SubEmitters, EmitNothingWhileTheirParentDoesNotPlay) {
    const RefPtr<KParticleSystem> parent(KParticleSystem::create());
    // Has to be off before the parent enters the scene, hence the system is created here and not
    // with add().
    parent->setPlayOnAwake(false);
    KParticleSystem& child = addChild(*parent, Birth);
    child.setEmissionModuleRate({10});
    screen.scene->addChild(parent);
    run(0.5f);
    EXPECT_EQ(child.GetParticleCount(), 0u);
}

TEST_F(SubEmitters, DyingParticlesBurstWhereTheyAre) {
    KParticleSystem& parent = addParent(1);
    KParticleSystem& child = addChild(parent, Death);
    KParticleSystem& collision = addChild(parent, Collision);
    // The child is idle and not in the manager's list, so the death itself must set it going.
    child.setPlayOnAwake(false);
    child.setInitialModuleLifetime({0.5f});
    child.setInitialModuleSpeed({20});
    for (KParticleSystem* system : {&child, &collision}) system->setEmissionModuleBurstData({{{0, 5}}});
    run(0.5f);
    // Idle systems follow their parent too.
    parent.setPosition(100, 0);
    EXPECT_EQ(child.managerIndex, -1);
    // Ends just after the death at 1 s. The particle has come to 30 + 5 = 35, and the new ones, at
    // a speed of 20, are at most 0.8 away, within the tolerance.
    run(0.54f);
    ASSERT_EQ(child.GetParticleCount(), 5u);
    EXPECT_NEAR(child.particles.position[0].x, 35, 1);
    EXPECT_NEAR(child.particles.velocity[0].length(), 20, 0.01);
    // The new particles live 0.5 s, so the child is empty by now and must have left the list
    // again.
    run(0.6f);
    EXPECT_EQ(child.managerIndex, -1);
    EXPECT_EQ(collision.GetParticleCount(), 0u);
}

TEST_F(SubEmitters, NewParticlesTakeOverWhatIsAsked) {
    KParticleSystem& parent = addParent(5);
    parent.setSizeModuleEnabled(true);
    parent.setSizeModuleCurve({0.5f});
    KParticleSystem& child = addChild(parent, Birth);
    child.setEmissionModuleBurstData({{{0, 1}}});
    child.setInitialModuleSize({3});
    child.setSubEmitterModuleInheritSize(true);
    child.setSubEmitterModuleInheritLifetime(true);
    child.setSubEmitterModuleInheritColor(true);
    // Switching one flag off must leave the other two set. The lifetime then stays the child's own
    // 100 and not that of the parent's particle.
    child.setSubEmitterModuleInheritLifetime(false);
    EXPECT_EQ(child.subEmitterModule.inheritFlags, InheritColor | InheritSize);
    run(0.1f);
    ASSERT_EQ(child.GetParticleCount(), 1u);
    // The parent's size counts as its size module shows it, 8 * 0.5, and multiplies the child's
    // own 3, which makes 12.
    EXPECT_FLOAT_EQ(child.particles.size[0], 8 * 0.5f * 3);
    EXPECT_EQ(child.particles.color[0], Color4(100, 200, 255, 255));
    EXPECT_EQ(child.particles.startLifetime[0], 100);
}

TEST_F(SubEmitters, OnlyVisibleOnesCountAndNoneIsMissedWhenGone) {
    KParticleSystem& parent = addParent(5);
    KParticleSystem& child = addChild(parent, Birth);
    child.setEmissionModuleRate({50});
    run(0.2f);
    const size_t count = child.GetParticleCount();
    EXPECT_GT(count, 0u);
    child.setVisible(false);
    // A hidden child gets nothing new, so its count stands still while the parent's particle lives
    // on.
    run(0.2f);
    EXPECT_EQ(child.GetParticleCount(), count);
    child.setVisible(true);
    screen.show(0);  // finds the child, but ends no frame
    parent.PauseTree();
    // The parent has found this child before and is paused while it goes. It must not reach for it
    // after resuming, and the reference is not to be used below this line.
    child.removeFromParent();
    screen.show(0);
    parent.ResumeTree();
    run(0.2f);
    EXPECT_EQ(parent.GetParticleCount(), 1u);
}

TEST_F(SubEmitters, EmissionsCanWaitForTheEndOfTheFrame) {
    KParticleSystem& parent = addParent(5);
    KParticleSystem& child = addChild(parent, Birth);
    child.setEmissionModuleBurstData({{{0, 4}}});
    KParticleSystem::Update0(parent, 0.02f);
    // Makes Update1() note the emission as a command and not stage particles in the child. One
    // command covers the whole burst, so a capacity of 1 is enough, and Update2() then carries it
    // out.
    parent.state.deferSubEmits = true;
    parent.state.subEmitCommands.capacity = 1;
    KParticleSystem::Update1(parent, parent.particles, 0.02f, false, false);
    EXPECT_EQ(child.stagingParticles.array_size(), 0u);
    EXPECT_EQ(parent.state.subEmitCommands.commands.size(), 1u);
    KParticleSystem::Update2(parent);
    EXPECT_EQ(child.GetParticleCount(), 4u);
}
