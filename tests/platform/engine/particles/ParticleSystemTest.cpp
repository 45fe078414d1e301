/*
 * Checks particle systems by stepping them by hand with update() and reading their arrays, or by
 * drawing them on a Screen and reading pixels. Probe gives known settings and opens the arrays;
 * stillParticle() builds on it where one particle at a known place is needed. A particle takes its
 * life and position when addParticles() makes it, so settings have to come first. Global switches
 * are turned back after use, because later tests share them.
 */
#include "engine/particles/ParticleSystem.h"

#include "engine/base/EngineConfig.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/particles/ParticleBatchNode.h"
#include "platform/engine/drawing/Pictures.h"
#include "support/Screen.h"

using namespace engine;

namespace {

constexpr Color4 red{255, 0, 0, 255}, green{0, 255, 0, 255}, clear{0, 0, 0, 0};

// Looks into the arrays, and may be of another kind than the engine's own.
struct Probe : ParticleSystemQuad {
    // Zero variances let a test reckon its results exactly, and the life of 10 seconds keeps
    // particles from dying unless a test shortens it.
    static Probe* create(int count = 50) {
        auto* probe = createObject<Probe>(count);
        probe->duration = -1;
        probe->life = {10, 0};
        probe->emissionRate = 30;
        probe->startSize = {20, 0};
        probe->endSize = {-1, 0};
        probe->startColor = probe->endColor = {1, 1, 1, 1};
        return probe;
    }
    Vec2 place(size_t i) const { return {particles_.x[i], particles_.y[i]}; }
    const ParticleData& data() const { return particles_; }
    using ParticleSystemQuad::addParticles;
};

// Whose particles go with the next update, as those of the game's own kind do.
struct OtherKind : ParticleEmitter {
    static OtherKind* create() { return createObject<OtherKind>(); }
    bool restartsWhenShown() const override { return true; }
    ParticleStage& getStage() const override {
        static ParticleStage stage;
        return stage;
    }
    using ParticleEmitter::addParticles;
};

// One particle that stays in the middle of its system.
Probe* stillParticle(Texture* texture) {
    // There is room for one particle only, so the rate of 30 a second finds no place for another
    // while the screen is shown.
    Probe* probe = Probe::create(1);
    probe->setTexture(texture);
    probe->positionType = ParticleEmitter::PositionType::Grouped;
    probe->addParticles(1);
    return probe;
}

}  // namespace

TEST(Particles, EmitAtTheirRate) {
    Probe* probe = Probe::create();
    probe->update(1 / 60.0f);
    EXPECT_EQ(probe->getParticleCount(), 0);
    probe->update(1 / 60.0f);
    EXPECT_EQ(probe->getParticleCount(), 1);

    Probe* sudden = Probe::create();
    sudden->emissionRate = 10;
    sudden->setEmitFirstFrameEnabled(true);
    sudden->update(1 / 60.0f);
    EXPECT_EQ(sudden->getParticleCount(), 50);

    // A smaller capacity lets the newest go; a pause keeps new ones away.
    sudden->setEmitFirstFrameEnabled(false);
    // The factor is shared by all systems and takes effect in the next update: 50 * 0.5 leaves 25.
    // It goes back to 1 so that the pause, not the capacity, is what holds the count at 25
    // afterwards.
    ParticleSystem::setTotalParticleCountFactor(0.5f);
    sudden->update(0);
    EXPECT_EQ(sudden->getParticleCount(), 25);
    ParticleSystem::setTotalParticleCountFactor(1);
    sudden->pauseEmissions();
    sudden->update(1);
    EXPECT_EQ(sudden->getParticleCount(), 25);

    // After the duration the living go on.
    probe->duration = 0.5f;
    probe->update(0.5f);
    EXPECT_FALSE(probe->isActive());
    const int living = probe->getParticleCount();
    probe->update(0.5f);
    EXPECT_EQ(probe->getParticleCount(), living);
    EXPECT_GT(living, 10);
}

TEST(Particles, FallAndCircle) {
    Probe* falling = Probe::create();
    falling->angle = {90, 0};
    falling->setSpeed(10);
    falling->setGravity({0, -4});
    falling->startSpin = {30, 0};
    falling->endSpin = {50, 0};
    falling->startColor = {1, 0, 0, 1};
    falling->endColor = {0, 0, 0, 1};
    falling->addParticles(1);
    falling->update(0.5f);
    falling->update(0.5f);
    EXPECT_NEAR(falling->place(0).x, 0, 1e-4);
    // Gravity changes the speed before the particle moves: 10 falls to 8 and then to 6, which
    // makes 4 + 3 = 7. Moving first would give 5 + 4 = 9.
    EXPECT_NEAR(falling->place(0).y, 8 * 0.5f + 6 * 0.5f, 1e-4);
    // Spin and colour run evenly over the life of 10 seconds, so after 1 second a tenth is done:
    // 30 + 20 / 10 = 32, and red is 1 - 0.1 = 0.9.
    EXPECT_NEAR(falling->data().rotation[0], 32, 1e-4);
    EXPECT_NEAR(falling->data().red[0], 0.9f, 1e-4);

    Probe* circling = Probe::create();
    circling->emitterMode = ParticleEmitter::Mode::Radius;
    circling->setStartRadius(100);
    circling->setEndRadius(0);
    circling->setRotatePerSecond(90);
    circling->addParticles(1);
    circling->update(1);
    EXPECT_NEAR(circling->place(0).x, 0, 1e-3);
    // A tenth of the way from 100 to 0 leaves a radius of 90, and a quarter turn ends below the
    // middle.
    EXPECT_NEAR(circling->place(0).y, -90, 1e-3);

    // Drawn to the emitter, and round it.
    Probe* drawn = Probe::create();
    drawn->sourcePosition = {10, 0};
    drawn->setRadialAccel(-2);
    drawn->setTangentialAccel(3);
    drawn->addParticles(1);
    // From (10, 0) outwards is along x, so the radial pull gives (-2, 0) and the tangential one
    // (0, 3), which one second adds to the place.
    drawn->update(1);
    EXPECT_EQ(drawn->place(0), Vec2(8, 3));
}

TEST(Particles, DieOneByOneAndTakeTheirSystemAlong) {
    const Screen screen;
    const RefPtr<Probe> probe = Probe::create();
    screen.scene->addChild(probe);
    probe->emissionRate = 0;
    for (const float life : {3.0f, 1.0f, 2.0f}) {
        probe->life = {life, 0};
        probe->sourcePosition = {life, 0};
        probe->addParticles(1);
    }
    probe->update(1);
    ASSERT_EQ(probe->getParticleCount(), 2);
    EXPECT_EQ(probe->place(0).x + probe->place(1).x, 5);
    probe->autoRemoveOnFinish = true;
    probe->update(1);
    EXPECT_TRUE(probe->getParent());
    probe->update(1);
    EXPECT_FALSE(probe->getParent());
    // The RefPtr still holds the probe, so the list has to drop a system that leaves the scene,
    // not only one that is destroyed.
    EXPECT_TRUE(ParticleSystem::getAllParticleSystems().empty());
}

TEST(Particles, StandRotatedAndTrimmedPicturesUpright) {
    Screen screen;
    // Upright it is 20 wide and 20 high, green but for a red quarter at its top left.
    Texture* texture = paintTexture(32, 32, [](int x, int y) {
        // In the sheet the picture lies turned clockwise, with red at its top right, x from 13 and
        // y below 10; turning it back puts red at the top left.
        return x < 3 || x >= 23 || y >= 20 ? clear : x >= 13 && y < 10 ? red : green;
    });
    Probe* rotated = stillParticle(texture);
    rotated->setDisplayFrame(SpriteFrame::create(texture, Rect(3, 0, 20, 20), true, {}, {20, 20}));
    rotated->setPosition(100, 100);
    screen.scene->addChild(rotated);

    Probe* trimmed = stillParticle(texture);
    trimmed->setTextureWithRect(paintTexture(50, 40, [](int, int) { return red; }), Rect(0, 0, 50, 40), false,
                                {5, 0}, {60, 40});
    trimmed->setPosition(200, 100);
    trimmed->startSize = {30, 0};
    // The particle from stillParticle() was born with size 20 and takes the only place, so it has
    // to go before one of size 30 can come.
    trimmed->resetSystem();
    trimmed->addParticles(1);
    screen.scene->addChild(trimmed);

    screen.show();
    screen.show();
    EXPECT_EQ(screen.at(91, 108), Color3::red);
    EXPECT_EQ(screen.at(109, 108), Color3::green);
    EXPECT_EQ(screen.at(91, 92), Color3::green);
    // A size of 30 for an untrimmed width of 60 halves everything: the 50 wide picture becomes 25
    // and its offset of 5 becomes 2.5, so it spans 202.5 - 12.5 = 190 to 215.
    EXPECT_EQ(screen.at(189, 100), Color3::black);
    EXPECT_EQ(screen.at(190, 100), Color3::red);
    EXPECT_EQ(screen.at(214, 100), Color3::red);
    EXPECT_EQ(screen.at(215, 100), Color3::black);
}

TEST(Particles, StayBehindOrMoveAlong) {
    using enum ParticleEmitter::PositionType;
    struct Case {
        ParticleEmitter::PositionType type;
        int x;  // where the particle is after its system has moved by 50 and the node above by 100
    };
    for (const auto [type, x] : {Case{Free, 50}, Case{Relative, 150}, Case{Grouped, 200}}) {
        Screen screen;
        auto* above = Node::create();
        screen.scene->addChild(above);
        Probe* probe = Probe::create();
        probe->setTexture(Texture::getWhite());
        probe->setPosition(50, 50);
        // Half a turn exposes an offset that is not turned back: the free particle, 150 to the
        // left of its moved system, would show up at 350 instead of 50.
        probe->setRotation(180);
        above->addChild(probe);
        probe->positionType = type;
        probe->emissionRate = 0;
        // Born before both moves: 50 is the old place, 50 + 100 follows only the node above, and
        // 100 + 100 follows both.
        probe->addParticles(1);
        above->setPosition(100, 0);
        probe->setPosition(100, 50);
        screen.show();
        for (const int place : {50, 150, 200})
            EXPECT_EQ(screen.at(place, 50), place == x ? Color3::white : Color3::black) << x;
    }
}

TEST(Particles, ShowTheColourOfTheirNode) {
    Screen screen;
    Probe* probe = stillParticle(paintTexture(2, 2, [](int, int) { return Color4::white; }));
    probe->setPosition(100, 100);
    probe->setColor({255, 0, 100});
    probe->setOpacity(128);
    screen.scene->addChild(probe);
    screen.show();
    screen.show();
    EXPECT_EQ(screen.at(100, 100), (Color3{128, 0, 50}));
    EXPECT_EQ(probe->getBlendFunc(), BlendFunc::premultiplied);

    probe->setBlendFunc(BlendFunc::additive);
    EXPECT_FALSE(probe->isOpacityModifyRGB());
    probe->setBlendAdditive(false);
    EXPECT_EQ(probe->getBlendFunc(), BlendFunc::premultiplied);
    EXPECT_TRUE(probe->isOpacityModifyRGB());

    const uint32_t pixel = ~0u;
    probe->setTexture(Texture::create(1, 1, &pixel, false));
    EXPECT_EQ(probe->getBlendFunc(), BlendFunc::straight);
    EXPECT_FALSE(probe->isOpacityModifyRGB());

    // With the switch on, what comes from above dims new particles and makes the faintest ones glow.
    EngineConfig::setParticleOpacity(true);
    probe->updateDisplayedOpacity(51);
    EXPECT_EQ(probe->startColor, (ColorF{0.2f, 0.2f, 0.2f, 1}));
    EXPECT_TRUE(probe->isBlendAdditive());
    // 51 / 255 gave 0.2; getting back to 1 shows that the factor applies to the original colour,
    // not to the dimmed one.
    probe->updateDisplayedOpacity(255);
    EXPECT_EQ(probe->startColor, (ColorF{1, 1, 1, 1}));
    EXPECT_EQ(probe->getBlendFunc(), BlendFunc::straight);
    EngineConfig::setParticleOpacity(false);
}

TEST(Particles, StartAgainWhenShown) {
    Probe* own = Probe::create();
    own->addParticles(20);
    own->setVisible(false);
    own->setVisible(true);
    EXPECT_EQ(own->getParticleCount(), 20) << "the switch is off";
    EngineConfig::setParticleVisibleReset(true);
    own->duration = 1;  // so it also ends by itself
    own->setVisible(false);
    EXPECT_FALSE(own->isActive());
    own->setVisible(true);
    own->update(0.01f);
    EXPECT_TRUE(own->isActive());
    EXPECT_EQ(own->getParticleCount(), 0);
    EngineConfig::setParticleVisibleReset(false);

    auto* other = OtherKind::create();
    EXPECT_FALSE(dynamic_cast<ParticleSystem*>(static_cast<Node*>(other)));
    other->life = {10, 0};
    other->addParticles(20);
    // setVisibleOnly() does not restart the system, while setVisible() below does, though the
    // particles stay until the next update. The config switch is off by now, so
    // restartsWhenShown() decides.
    other->setVisibleOnly(false);
    other->setVisibleOnly(true);
    other->update(0);
    EXPECT_EQ(other->getParticleCount(), 20);
    other->setVisible(false);
    other->setVisible(true);
    EXPECT_EQ(other->getParticleCount(), 20);
    other->update(0);
    EXPECT_EQ(other->getParticleCount(), 0);
}

TEST(Particles, GrowAndKeepTheirRateOnRequest) {
    Probe* probe = Probe::create();
    probe->setTotalParticles(200);
    // The rate is the total over the life, 200 / 10. With the switch on below, it stays at 20
    // although the total grows to its limit.
    EXPECT_EQ(probe->emissionRate, 20);
    EngineConfig::setCCBParticleUseEmitrate(true);
    probe->setTotalParticles(1 << 20);
    EngineConfig::setCCBParticleUseEmitrate(false);
    EXPECT_EQ(probe->emissionRate, 20);
    EXPECT_EQ(probe->getTotalParticles(), maxQuadsInCommand);
    probe->setTag(7);
    EXPECT_EQ(probe->getDescription(), "<ParticleSystemQuad | Tag = 7, Total Particles = 16384>");

    // A life of 0 asks for endless many: none is ever seen.
    probe->life = {0, 0};
    probe->setTotalParticles(10);
    for (int i = 0; i < 3; ++i) probe->update(i * 0.1f);
    EXPECT_EQ(probe->getParticleCount(), 0);
}

TEST(Particles, FindTheirFrameAgain) {
    const Screen screen;
    auto* const cache = SpriteFrameCache::getInstance();
    Texture* const before = paintTexture(4, 4, [](int, int) { return red; });
    Texture* const after = paintTexture(4, 4, [](int, int) { return green; });
    Probe* probe = Probe::create();
    probe->setTexture(before);
    probe->setParticlyKeyInfo(true, "glint.png", {});
    // The cache has no such frame yet, so the old texture has to stay; the name is looked up again
    // at the next reset.
    probe->resetTextureByKeyInfo({});
    EXPECT_EQ(probe->getTexture(), before);
    cache->add(SpriteFrame::create(after), "glint.png");
    probe->resetTextureByKeyInfo({});
    EXPECT_EQ(probe->getTexture(), after);
}

TEST(Particles, AreDrawnTogetherInABatch) {
    Screen screen;
    auto* batch = ParticleBatchNode::create(Texture::getWhite());
    screen.scene->addChild(batch);
    std::vector<Probe*> probes;
    for (const int x : {50, 150, 250}) {
        Probe* probe = stillParticle(Texture::getWhite());
        probe->emissionRate = 0;
        probe->setPosition(static_cast<float>(x), 100);
        batch->addChild(probe);
        probes.push_back(probe);
    }
    const auto shown = [&screen] {
        screen.show();
        std::string places;
        for (const int x : {50, 80, 150, 250}) places += screen.at(x, 100) == Color3::white ? '#' : '.';
        return places;
    };
    EXPECT_EQ(shown(), "#.##");
    EXPECT_EQ(Director::getInstance()->getRenderer()->getDrawCalls(), 1);

    // The stretch of the first one grows and those behind it move.
    probes[0]->setTotalParticles(5);
    // setTotalParticles() has reckoned a new rate, 5 / 10, so it must be set to 0 again to keep
    // emitted particles out of the picture.
    probes[0]->emissionRate = 0;
    probes[0]->addParticles(1);
    probes[0]->sourcePosition = {30, 0};
    probes[0]->addParticles(1);
    EXPECT_EQ(shown(), "####");
    probes[1]->resetSystem();
    probes[2]->setVisible(false);
    EXPECT_EQ(shown(), "##..");
    // The vector holds plain pointers, which keep nothing alive, so probes[0] must not be used
    // from here on.
    probes[0]->removeFromParent();
    probes[2]->setVisible(true);
    EXPECT_EQ(shown(), "...#");

    // A system outlives its batch.
    const RefPtr<Probe> kept = probes[2];
    screen.scene->removeChild(batch);
    EXPECT_FALSE(kept->getBatchNode());
    screen.scene->addChild(kept);
    EXPECT_EQ(shown(), "...#");
}

// A fountain under gravity and a ring that closes in.
TEST(Particles, LookLikeTheirPicture) {
    Screen screen;
    // A fixed seed makes std::rand repeat its numbers on each run, so that chance does not change
    // the picture compared below.
    std::srand(1);
    Texture* const spark = paintTexture(16, 16, [](int x, int y) {
        const float distance = std::hypot(x - 7.5f, y - 7.5f) / 8;
        // Opacity falls to 0 at 8 pixels from the middle; in the corners 1 - distance is about
        // -0.33, and without the max its cast to uint8_t would be undefined.
        return Color4(Color3::white, uint8_t(std::max(0.0f, 1 - distance) * 255)).premultiplied();
    });

    Probe* fountain = Probe::create(200);
    fountain->setTexture(spark);
    fountain->setPosition(90, 30);
    fountain->life = {2, 0.2f};
    fountain->emissionRate = 100;
    fountain->angle = {90, 12};
    fountain->setSpeed(170);
    fountain->setSpeedVar(20);
    fountain->setGravity({0, -120});
    fountain->startColor = {0.3f, 0.7f, 1, 1};
    fountain->endColor = {0.1f, 0.2f, 1, 0.3f};
    fountain->startSize = {10, 3};
    fountain->endSize = {22, 3};
    screen.scene->addChild(fountain);

    Probe* ring = Probe::create(200);
    ring->setTexture(spark);
    ring->setBlendAdditive(true);
    ring->setPosition(230, 120);
    ring->emitterMode = ParticleEmitter::Mode::Radius;
    ring->life = {1.5f, 0};
    ring->emissionRate = 120;
    ring->angle = {0, 180};
    ring->setStartRadius(80);
    ring->setEndRadius(10);
    ring->setRotatePerSecond(120);
    ring->startColor = {1, 0.6f, 0.1f, 1};
    ring->endColor = {1, 0, 0.2f, 0.5f};
    ring->startSize = {16, 4};
    screen.scene->addChild(ring);

    // 100 steps of 0.025 make 2.5 seconds, longer than the longest life here, 2.2, so the first
    // particles have died and both effects run steadily.
    for (int i = 0; i < 100; ++i) screen.show(0.025f);
    EXPECT_LOOKS_LIKE(screen, "particles");
}
