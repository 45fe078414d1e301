/*
 * Tests a particle system described by JSON: its curves, its frames, its growth, its look and its
 * handling of broken text. Most tests start from settings(), which gives still, white particles,
 * and override only the keys they are about. Probe opens the data of the first particle, so
 * results can be compared with sums done by hand. Others go through files and compare pixels or a
 * whole picture.
 */
#include "engine_ext/PLWParticleSystem.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>

#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/Pictures.h"
#include "support/Screen.h"
#include "ui/qj/other.h"

using namespace engine;
using json11::Json;

namespace {

// From 0 at the first percent to 100 at the last.
Json rising() {
    Json::array values;
    for (int i = 0; i <= 100; ++i) values.emplace_back(i);
    return values;
}

// A curve has 101 values, one for each percent of a life from 0 to 100. This one has the same
// value throughout, such as 25 percent of the way for a colour.
Json steady(double value) {
    return Json::array(101, value);
}

// White particles of 40 × 20 points that live for 4 seconds and stay where they are. The first comes after
// 0.5 seconds.
Json::object settings(const Json::object& more = {}) {
    Json::object all = {{"maxParticles", 10},
                        {"particleLifespan", 4},
                        {"duration", -1},
                        {"blendFuncSource", 1},
                        {"startParticleSizeWidth", 40},
                        {"startParticleSizeHeight", 20},
                        {"finishParticleSizeWidth", -1},
                        {"finishParticleSizeHeight", -1},
                        {"frameRate", -1}};
    for (const char* color : {"Red", "Green", "Blue", "Alpha"}) {
        all[std::string("startColor") + color] = all[std::string("finishColor") + color] = 1;
    }
    // Comes last, so that what a test asks for replaces the defaults.
    for (const auto& [key, value] : more) all[key] = value;
    return all;
}

// Looks at the first particle.
struct Probe : PLWParticleSystemQuad {
    static Probe* create(const Json::object& more) { return createObject<Probe>(Json(settings(more))); }
    // These look at index 0, so a test has to call update() until a particle is born before it
    // uses them.
    const PLWParticleDataExpansion& first() const { return expansion.front(); }
    Vec2 place() const { return {particles_.x[0], particles_.y[0]}; }
    float rotation() const { return particles_.rotation[0]; }
    float alpha() const { return particles_.alpha[0]; }
    using PLWParticleSystemQuad::getFrameCount;
};

}  // namespace

TEST(PLWParticleSystem, ChangesByItsCurves) {
    const Screen screen;
    auto* const system = Probe::create({{"finishParticleSizeWidth", 80},
                                        {"sizeWidthChangeLaw", rising()},
                                        {"finishParticleSizeHeight", 0},
                                        {"sizeHeightChangeLaw", steady(500)},
                                        {"rotationEnd", 90},
                                        {"spinChangeLaw", rising()},
                                        {"finishColorAlpha", 0},
                                        {"colorAChangeLaw", steady(25)},
                                        {"speedXOffset", steady(10)},
                                        {"gravityy", 1},
                                        {"windCycle", 2},
                                        {"maxWindY", 3},
                                        {"windOffset", steady(1)}});
    // 0.85 * 10 particles / 4 seconds. One particle therefore takes about 0.47 seconds, and the
    // step of 0.5 below brings exactly one.
    EXPECT_FLOAT_EQ(system->emissionRate, 2.125f);
    system->update(0.5f);
    ASSERT_EQ(system->getParticleCount(), 1);
    // Without this, new particles would join and the count at the end could not fall to 0.
    system->pauseEmissions();
    // The particle also ages in the step that makes it, so its age is 0.5 + 1.5 = 2 of 4 seconds,
    // or 50 percent.
    system->update(1.5f);
    EXPECT_FLOAT_EQ(system->first().lifePercent, 50);
    // Half of the way from 40 to 80. The height would go 500 percent of the way from 20 to 0,
    // which is -80, and has to stop at 0.
    EXPECT_FLOAT_EQ(system->first().width, 60);
    EXPECT_EQ(system->first().height, 0);
    EXPECT_FLOAT_EQ(system->rotation(), 45);
    EXPECT_FLOAT_EQ(system->alpha(), 0.75f);
    // An offset of 10 a second over 2 seconds.
    EXPECT_FLOAT_EQ(system->place().x, 20);
    // Gravity 1 and wind 3 add up to 4. A step first changes the speed and then moves by it: speed
    // 2 for 0.5 seconds, then speed 8 for 1.5 seconds, 1 + 12 = 13 in all.
    EXPECT_FLOAT_EQ(system->place().y, 4 * (0.5f * 0.5f + 2 * 1.5f));
    // The age reaches the 4 seconds of its life, and the particle goes.
    system->update(2);
    EXPECT_EQ(system->getParticleCount(), 0);
}

TEST(PLWParticleSystem, PlaysItsFramesOnceInALife) {
    const Screen screen;
    Texture* const texture = paintTexture(10, 2, [](int, int) { return Color4::white; });
    for (const int frameRate : {-1, 0, 2}) {
        SCOPED_TRACE(frameRate);
        auto* const system = Probe::create({{"frameRate", frameRate}});
        for (int i = 0; i < 5; ++i) {
            const RefPtr<SpriteFrame> frame = SpriteFrame::create(texture, Rect(2 * i, 0, 2, 2));
            system->addSpriteFrame(frame);
        }
        system->update(0.5f);
        system->pauseEmissions();
        // The first frame is read, not assumed, and the later ones are counted from it.
        const int start = system->first().startFrame;
        for (const int second : {1, 2, 3}) {
            // The particle is already 0.5 seconds old, so the first step is shorter and `second`
            // is its true age.
            system->update(second == 1 ? 0.5f : 1);
            // With -1 the five frames spread over the life of 4 seconds, which passes one in each
            // second looked at. Otherwise it is frames per second, and 0 stands still. Counting
            // goes round: from frame 3 at rate 2, after 2 seconds, (3 + 4) % 5 = 2.
            const int passed = frameRate == -1 ? second : frameRate * second;
            EXPECT_EQ(system->first().currentFrame, (start + passed) % 5);
        }
    }
}

TEST(PLWParticleSystem, KeepsItsFirstTextureAndItsFramesWhenItGrows) {
    const Screen screen;
    auto* const system = Probe::create({});
    const auto white = [](int, int) { return Color4::white; };
    Texture* const first = paintTexture(4, 4, white);
    system->setTexture(first);
    // Neither another texture nor null may replace the first.
    system->setTexture(paintTexture(8, 8, white));
    system->setTexture(nullptr);
    system->addSpriteFrame("missing.png");
    system->setTotalParticles(500);
    EXPECT_EQ(system->getTexture(), first);
    EXPECT_EQ(system->getFrameCount(), 3) << "growing adds the whole texture";
    // Shrinking, unlike growing, adds no frame.
    system->setTotalParticles(10);
    EXPECT_EQ(system->getFrameCount(), 3);
    // Ten seconds are more than two lives, so particles are born and die after both changes of
    // size.
    for (int i = 0; i < 100; ++i) system->update(0.1f);
    EXPECT_GT(system->getParticleCount(), 0);
}

TEST(PLWParticleSystem, ShowsTheFramesOfItsFile) {
    Screen screen;
    // Both frames lie in one picture, half red and half green.
    Texture* const texture =
        paintTexture(8, 4, [](int x, int) { return x < 4 ? Color4::red : Color4::green; });
    for (int i = 1; i <= 2; ++i) {
        SpriteFrameCache::getInstance()->add(SpriteFrame::create(texture, Rect(4 * i - 4, 0, 4, 4)),
                                             "fire_" + std::to_string(i) + ".png");
    }
    // The number in the name gives way to the indices from 1 on. Only 1 and 2 have a frame, so the
    // search has to end long before the huge upper index.
    writePackageFile("fire.json", Json(settings({{"bb_spriteFrameName", "fire_0.png"},
                                                 {"bb_minIndex", 1},
                                                 {"bb_maxIndex", 2000000000},
                                                 {"rotationStart", 90}}))
                                      .dump());
    PLWParticleSystemQuad* const fire = qj::other::createPLWParticle("fire.json");
    ASSERT_TRUE(fire);
    fire->setPosition(160, 120);
    screen.scene->addChild(fire);
    screen.show();
    screen.show(0.5f);
    // One particle shows one of the two frames, whichever it starts with, so exactly one of the
    // colours must match. Turned by 90 degrees it is 20 wide and 40 high: (152, 138) lies inside,
    // and (172, 120), 12 to the right of the middle, lies outside, though it would be inside
    // without the turn.
    EXPECT_NE(screen.at(160, 120) == Color3::red, screen.at(160, 120) == Color3::green);
    EXPECT_NE(screen.at(152, 138), Color3::black);  // lies on its side
    EXPECT_EQ(screen.at(172, 120), Color3::black);
    EXPECT_EQ(fire->getDescription(), "<PLWParticleSystemQuad | Tag = -1, Total Particles = 10>");
}

// Sparks that face their way, and coins that turn, grow, and are blown to the right on their way down.
TEST(PLWParticleSystem, LooksAsItsTextSays) {
    Screen screen;
    // A fixed start for the random numbers, since the variances must fall the same way for the
    // comparison with the stored picture.
    std::srand(7);
    const auto show = [&screen](const Json::object& more, Vec2 place) {
        auto* const system = PLWParticleSystemQuad::createWithJsonString(Json(settings(more)).dump());
        system->setPosition(place);
        screen.scene->addChild(system);
        return system;
    };
    const auto softDot = [](float x, float y) {
        // Full light up to a third of the radius, then fading to nothing at the edge. Alpha equals
        // the colour, as premultiplied blending expects.
        const auto light = static_cast<uint8_t>(255 * std::clamp(1.5f - 1.5f * std::hypot(x, y), 0.0f, 1.0f));
        return Color4(light, light, light, light);
    };
    show({{"maxParticles", 150},
          {"particleLifespan", 1.2},
          {"blendFuncDestination", 1},
          {"angle", 90},
          {"angleVariance", 25},
          {"speed", 200},
          {"speedVariance", 30},
          {"gravityy", -200},
          {"rotationIsDir", true},
          {"startParticleSizeWidth", 16},
          {"startParticleSizeHeight", 4},
          {"startColorBlue", 0.2},
          {"startColorGreen", 0.8},
          {"finishColorBlue", 0},
          {"finishColorGreen", 0.1},
          {"finishColorAlpha", 0},
          {"colorAChangeLaw", rising()}},
         {90, 40})
        ->setTexture(paintTexture(32, 32, [&](int x, int y) {
            return softDot(static_cast<float>(x - 16) / 16, static_cast<float>(y - 16) / 16);
        }));

    // Blending with 1 and 771 lays the coins over what is behind them, while the sparks, with 1
    // and 1, add their light. At 8 frames a second the four pictures below make one turn in half a
    // second.
    PLWParticleSystemQuad* const coins = show({{"maxParticles", 16},
                                               {"particleLifespan", 2},
                                               {"blendFuncDestination", 771},
                                               {"sourcePositionVariancex", 50},
                                               {"gravityy", -80},
                                               {"startColorBlue", 0.2},
                                               {"finishColorBlue", 0.2},
                                               {"finishColorGreen", 0.5},
                                               {"startParticleSizeWidth", 8},
                                               {"startParticleSizeHeight", 8},
                                               {"finishParticleSizeWidth", 32},
                                               {"finishParticleSizeHeight", 32},
                                               {"sizeWidthChangeLaw", rising()},
                                               {"sizeHeightChangeLaw", rising()},
                                               {"frameRate", 8},
                                               {"windCycle", 4},
                                               {"maxWindX", 40},
                                               {"windOffset", steady(1)}},
                                              {210, 215});
    Texture* const sheet = paintTexture(128, 32, [](int x, int y) {
        // Four cells of 32 pixels show a coin turning: wide, narrower, nearly on edge, and
        // narrower again. Dividing by the width squeezes the circle, so `far` is 1 at the rim of
        // each; the ring beyond 0.75 is grey.
        const float width = std::array{15.0f, 11.0f, 4.0f, 11.0f}[static_cast<size_t>(x / 32)];
        const float far =
            std::hypot((static_cast<float>(x % 32) - 15.5f) / width, (static_cast<float>(y) - 15.5f) / 15);
        return far > 1 ? Color4() : far > 0.75f ? Color4(170, 170, 170, 255) : Color4::white;
    });
    for (int i = 0; i < 4; ++i)
        coins->addSpriteFrame(SpriteFrame::create(sheet, Rect(static_cast<float>(32 * i), 0, 32, 32)));

    // 120 frames are 2 seconds, a whole life of a coin and more than one of a spark, so particles
    // of many ages are in the picture.
    for (int i = 0; i < 120; ++i) Director::getInstance()->runFrame(1 / 60.0f);
    screen.show();
    EXPECT_LOOKS_LIKE(screen, "json_particles");
}

TEST(PLWParticleSystem, NeedsAFileThatDescribesIt) {
    const Screen screen;
    writePicture("spark.png", Color4::red);
    // Text that is empty, cut short or no object gives no system. An empty object does, and so do
    // a huge count, a curve with a single value and negative numbers, which must also get through
    // the updates below.
    const struct {
        const char* text;
        bool isSystem;
    } cases[] = {
        {"", false},
        {"{\"cut", false},
        {"[1]", false},
        {"{\"bb_spriteFrameName\": \"fire.png\"}", false},
        {"{}", true},
        {"{\"bb_imagePath\": \"spark.png\", \"maxParticles\": 1000000000, \"windOffset\": [1]}", true},
        {"{\"maxParticles\": -5, \"particleLifespan\": -1, \"frameRate\": -7, \"windCycle\": -1}", true},
    };
    for (const auto& [text, isSystem] : cases) {
        SCOPED_TRACE(text);
        writePackageFile("particles.json", text);
        PLWParticleSystemQuad* const system = qj::other::createPLWParticle("particles.json");
        ASSERT_EQ(system != nullptr, isSystem);
        if (!system) continue;
        // No time at all, a short step, and one longer than the default life used above.
        for (const float seconds : {0.0f, 0.1f, 5.0f}) system->update(seconds);
        // A texture is there exactly when the file names a picture.
        EXPECT_EQ(system->getTexture() != nullptr, !system->bb_imagePath.empty());
    }
    EXPECT_EQ(qj::other::createPLWParticle("missing.json"), nullptr);
    writePackageFile("particles.json", Json(settings()).dump());
    const RefPtr<PLWParticleSystem> unseen = PLWParticleSystem::createWithJsonFile("particles.json");
    unseen->update(1);
    // 2.125 particles a second, so one second brings two whole ones.
    EXPECT_EQ(unseen->getParticleCount(), 2);
    // Text that cannot be read is refused before it touches the system, which keeps its 10
    // particles.
    EXPECT_FALSE(unseen->initWithJsonString("{"));
    EXPECT_EQ(unseen->getTotalParticles(), 10);
}
