/*
 * Checks a particle system that keeps a list of its own kind on the stage, calls back when it
 * leaves, and takes over the picture of a batch node. The first test puts a system of another kind
 * between two of these to show that the list passes it over.
 */
#include "engine_ext/PLWCCParticleSystem.h"

#include "engine/particles/ParticleBatchNode.h"
#include "engine/particles/ParticleSystem.h"
#include "platform/engine/drawing/Pictures.h"
#include "support/Screen.h"

using namespace engine;

TEST(PLWCCParticleSystem, IsAKindOfItsOwn) {
    const Screen screen;
    writePackageFile("fx/dust.plist",
                     "<plist><dict><key>maxParticles</key><integer>20</integer>"
                     "<key>particleLifespan</key><real>2</real></dict></plist>");
    auto* const dust = PLWCCParticleSystemQuad::create("fx/dust.plist");
    ASSERT_TRUE(dust);
    dust->setTag(7);
    EXPECT_EQ(dust->getDescription(), "<PLWCCParticleSystemQuad | Tag = 7, Total Particles = 20>");
    // Gives null, as does a file that is missing.
    EXPECT_FALSE(PLWCCParticleSystemQuad::create({{"emitterType", Value(2)}}));
    EXPECT_FALSE(PLWCCParticleSystem::create("missing.plist"));

    // Others on stage are not in its list, nor does their factor count.
    std::string left;
    dust->setCbOnExit([&left](const std::string& file, ParticleEmitter*) { left += file; });
    auto* const unnamed = PLWCCParticleSystem::createWithTotalParticles(5);
    // Made without a file, this one must not call back: at the end only the path of the other has
    // been noted.
    unnamed->setCbOnExit([&left](const std::string&, ParticleEmitter*) { left += "unnamed"; });
    screen.scene->addChild(dust);
    screen.scene->addChild(ParticleSystemQuad::create());
    screen.scene->addChild(unnamed);
    EXPECT_EQ(PLWCCParticleSystem::getAllPLWCCParticleSystems(),
              (std::vector<ParticleEmitter*>{dust, unnamed}));
    // Shared by the systems of the other kind, so it is set back right after the step. The file
    // asks for 20 particles that live 2 seconds, which is 10 in one second; a factor of 0 that
    // counted would leave none.
    ParticleSystem::setTotalParticleCountFactor(0);
    dust->duration = -1;
    dust->update(1);
    ParticleSystem::setTotalParticleCountFactor(1);
    EXPECT_EQ(dust->getParticleCount(), 10);
    screen.scene->removeAllChildren();
    EXPECT_EQ(left, "fx/dust.plist");
    EXPECT_TRUE(PLWCCParticleSystem::getAllPLWCCParticleSystems().empty());
}

TEST(PLWCCParticleSystem, TakesThePictureOfItsBatch) {
    Screen screen;
    auto* const batch = ParticleBatchNode::create(paintTexture(4, 4, [](int, int) { return Color4::green; }));
    screen.scene->addChild(batch);
    auto* const system = PLWCCParticleSystemQuad::createWithTotalParticles(1);
    system->life = {10, 0};
    system->duration = -1;
    system->emissionRate = 1;
    system->startSize = system->endSize = {20, 0};
    system->startColor = system->endColor = {1, 1, 1, 1};
    system->setPosition(50, 50);
    for (Node* const parent : {static_cast<Node*>(batch), static_cast<Node*>(screen.scene)}) {
        // Holds the system while it has no parent; leaving the old one could otherwise destroy it.
        const RefPtr<Node> kept = system;
        system->removeFromParent();
        parent->addChild(system);
        screen.show(1);
        screen.show(1);
        // The particles are white, so the green comes from the picture of the batch, and it has to
        // stay after the move to the plain scene.
        EXPECT_EQ(screen.at(50, 50), Color3::green);
    }
}
