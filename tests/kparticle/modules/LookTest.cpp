// How large, in which colour and with which picture particles are drawn.

#include <set>

#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "kparticle/RecordConversion.h"
#include "kparticle/modules/ColorBySpeedModule.h"
#include "kparticle/modules/ColorModule.h"
#include "kparticle/modules/Particles.h"
#include "kparticle/modules/SizeBySpeedModule.h"
#include "kparticle/modules/SizeModule.h"
#include "kparticle/modules/UVModule.h"
#include "platform/engine/drawing/Pictures.h"
#include "support/Screen.h"

using namespace KQV;
using engine::Color4;

namespace {

MinMaxGradient blackToWhite() {
    MinMaxGradient gradient;
    gradient.minMaxState = Gradient;
    // Changes the first key alone; the default gradient's end stays white.
    gradient.maxGradient.keys[0] = Color4::black;
    return gradient;
}

template <class Module>
Color4 colorOf(Module module, const Emitter& emitter, size_t i = 0) {
    // The modules multiply into what is already there, so starting from white shows the module's
    // own colour.
    std::vector<Color4> colors(emitter.particles.array_size(), Color4::white);
    if constexpr (std::is_same_v<Module, ColorModule>)
        module.Update(emitter.particles, colors.data(), 0, colors.size());
    else
        module.Update(emitter.settings, emitter.particles, colors.data(), 0, colors.size());
    return colors[i];
}

float sizeOf(SizeModule module, const Emitter& emitter) {
    // Starting from 10 makes the result ten times the factor the module applies.
    float size = 10;
    module.Update(emitter.particles, &size, 0, 1);
    return size;
}

}  // namespace

TEST(ColorModule, TintsByAge) {
    Emitter emitter(2);
    ColorModule module;
    module.gradient.maxColor = {255, 255, 255, 128};
    EXPECT_EQ(colorOf(module, emitter), Color4(255, 255, 255, 128));
    module.gradient = blackToWhite();
    // The particle is at half its life, with 1 left of 2, so the blend is halfway from black to
    // white.
    EXPECT_EQ(colorOf(module, emitter), Color4(127, 127, 127, 255));

    module.gradient.minMaxState = TwoColors;
    module.gradient.minColor = {0, 0, 0, 0};
    const Color4 color = colorOf(module, emitter);
    // The random share belongs to the particle: asking again gives the same colour, and the second
    // particle gets another.
    EXPECT_EQ(colorOf(module, emitter), color);
    EXPECT_NE(colorOf(module, emitter, 1), color);

    // What a sub-emitter takes over is what is drawn.
    Color4 single = Color4::white;
    // Has the seed and the age of particle 0, the two things its colour depends on.
    module.UpdateSingle({.randomSeed = emitter.particles.randomSeed[0], .lifetime = 1, .startLifetime = 2},
                        single);
    EXPECT_EQ(single, color);
}

TEST(ColorModule, ChangesAtOnceBetweenKeysOfTheSameTime) {
    MinMaxGradientData data;
    // Red ends and blue starts at 30000. Half of life lies at about 32768, just past it, so no red
    // may be left; blending across the pair would give purple.
    data.maxGradient = {{{0, {255, 0, 0}}, {30000, {255, 0, 0}}, {30000, {0, 0, 255}}, {65535, {0, 0, 255}}},
                        {{0, 255}, {65535, 255}}};
    data.minGradient = data.maxGradient;
    ColorModule module;
    for (const int state : {Gradient, TwoGradients}) {
        data.minMaxState = state;
        TransferMinMaxGradientFromData(module.gradient, data);
        EXPECT_EQ(colorOf(module, Emitter()), Color4(0, 0, 255, 255));
    }
}

TEST(ColorBySpeedModule, TintsBySpeed) {
    ColorBySpeedModule module;
    module.gradient = blackToWhite();
    module.range = {0, 10};
    // On a range of 0 to 10, speed 5 gives half of 255, cut to 127, and 20 is limited to the end.
    for (const auto& [speed, part] : {std::pair(0, 0), {5, 127}, {20, 255}}) {
        Emitter emitter;
        emitter.settings.globalScale = {2, 2, 2};
        emitter.particles.velocity[0].x = static_cast<float>(speed);
        // Both velocities add up to twice the speed, which the scale of 2 brings back to the speed
        // itself; the single particle below gets the doubled velocity directly.
        emitter.particles.animatedVelocity[0].x = static_cast<float>(speed);
        EXPECT_EQ(colorOf(module, emitter).g, part);
        Color4 single = Color4::white;
        module.UpdateSingle(emitter.settings, {.velocity = {2.f * speed, 0, 0}}, single);
        EXPECT_EQ(single.g, part);
    }
    // A range without width must still give a usable colour, here the start of the gradient.
    // CheckConsistency then moves the lower bound slightly down so that the width is no longer
    // zero.
    module.range = {5, 5};
    EXPECT_EQ(colorOf(module, Emitter()), Color4::black);
    module.CheckConsistency();
    EXPECT_FLOAT_EQ(module.range.x, 4.999f);
}

TEST(SizeModule, ScalesByAge) {
    Emitter emitter;
    SizeModule module;
    module.curve = makeRamp(1, 0);
    EXPECT_FLOAT_EQ(sizeOf(module, emitter), 5);
    // The result goes into the separate array; the particle's own size stays as it was.
    EXPECT_EQ(emitter.particles.size[0], 1);
    // A negative factor must end at size 0, not at a negative size.
    module.curve = makeConstant(-2);
    EXPECT_EQ(sizeOf(module, emitter), 0);
    module.curve = makeBetween(1, 2);
    float single = 10;
    // The same seed and age as the particle in the emitter, so both ways must draw the same random
    // factor between 1 and 2.
    module.UpdateSingle({.randomSeed = emitter.particles.randomSeed[0], .lifetime = 1, .startLifetime = 2},
                        false, single);
    EXPECT_FLOAT_EQ(sizeOf(module, emitter), single);
    EXPECT_GT(single, 10);
}

TEST(SizeBySpeedModule, ScalesBySpeed) {
    Emitter emitter;
    emitter.particles.velocity[0] = {3, 4, 0};
    SizeBySpeedModule module;
    // The speed is 5, the length of (3, 4, 0). That is half the range, where the ramp gives 1, so
    // the size stays 10.
    module.curve = makeRamp(0, 2);
    module.range = {0, 10};
    float size = 10, single = 10;
    module.Update(emitter.settings, emitter.particles, &size, 0, 1);
    module.UpdateSingle(emitter.settings, {.velocity = {3, 4, 0}}, false, single);
    EXPECT_FLOAT_EQ(size, 10);
    EXPECT_FLOAT_EQ(single, 10);
}

TEST(UVModule, RunsThroughItsTiles) {
    Emitter emitter(40);  // all at half their life
    UVModule module;
    module.frameOverTime = makeRamp(0, 1);
    module.tilesX = module.tilesY = 4;
    const auto tiles = [&] {
        std::vector<float> places(40);
        module.Update(emitter.particles, places.data(), 0, 40);
        std::set<int> found;
        // A place is a share of the whole sheet; times 16 it becomes the tile number. The set
        // shows whether all particles agree.
        for (const float place : places) found.insert(static_cast<int>(place * 16));
        return found;
    };
    EXPECT_EQ(tiles(), std::set{8});
    // Two rounds at half of life make exactly one full round, which wraps to the first tile.
    module.cycles = 2;
    EXPECT_EQ(tiles(), std::set{0});

    module.cycles = 1;
    module.animationType = 1;
    // Now a single row is played: half of life is column 2, and 40 particles are enough to meet
    // all four random rows, hence 2, 6, 10 and 14.
    EXPECT_EQ(tiles(), (std::set{2, 6, 10, 14}));
    module.randomRow = false;
    module.rowIndex = 2;
    EXPECT_EQ(tiles(), std::set{10});
    module.rowIndex = 99;  // no such row: still a place within the sheet
    // The place itself is limited to the sheet, so this is the very last tile and not 14, column 2
    // of the last row.
    EXPECT_EQ(tiles(), std::set{15});
}

// Sheets of 11 rows and the like lose a row when it is worked out from shares of the sheet.
TEST(UVModule, FindsEveryRow) {
    Emitter emitter;
    UVModule module;
    module.frameOverTime = makeConstant(0.5f);
    module.animationType = 1;
    module.randomRow = false;
    // The module's own settings serve as loop counters, so each sheet size up to 16 by 16 is tried
    // with all its rows.
    for (module.tilesX = 1; module.tilesX <= 16; module.tilesX++) {
        for (module.tilesY = 1; module.tilesY <= 16; module.tilesY++) {
            for (module.rowIndex = 0; module.rowIndex < module.tilesY; module.rowIndex++) {
                float place;
                module.Update(emitter.particles, &place, 0, 1);
                // Cutting to an integer forgives no error downwards: a place even slightly below
                // its row would count as the row before.
                EXPECT_EQ(static_cast<int>(place * module.tilesY), module.rowIndex);
            }
        }
    }
}

TEST(UVModule, FindsItsSpriteFramesByNumber) {
    const Screen screen;
    auto* const cache = engine::SpriteFrameCache::getInstance();
    auto* const texture = paintTexture(32, 8, [](int, int) { return Color4::white; });
    // Number 2 is left out on purpose to test a gap in the numbering.
    for (const int n : {1, 3})
        cache->add(engine::SpriteFrame::create(texture, {0, 0, 8.f * n, 8}),
                   "spark" + std::to_string(n) + ".png");
    UVModule module;
    module.mode = 1;
    module.frameNamePrefix = "spark";
    module.frameStartIndex = 1;
    module.frameEndIndex = 3;
    std::vector<KQV_PARTICLEQUAD_VERTEX_INFO> frames;
    module.RefreshFrames(frames);
    EXPECT_EQ(frames.size(), 2u);  // there is no second one
    EXPECT_FALSE(module.framesDirty);

    module.framesDirty = true;
    // The largest int as the end must neither make the search run through all numbers nor overflow
    // its counter.
    module.frameEndIndex = INT_MAX;
    module.RefreshFrames(frames);
    EXPECT_EQ(frames.size(), 2u) << "and soon: nobody looks for all of them";

    module.framesDirty = true;
    // With equal start and end nothing is refreshed, even though frame 3 exists: the old frames
    // stay and so does the dirty flag.
    module.frameStartIndex = module.frameEndIndex = 3;
    module.RefreshFrames(frames);
    EXPECT_EQ(frames.size(), 2u);
    EXPECT_TRUE(module.framesDirty);
    // The cache is shared by the whole process, so the names are taken out again for other tests.
    for (const int n : {1, 3}) cache->remove("spark" + std::to_string(n) + ".png");
}

TEST(UVModule, BringsSettingsIntoTheirLimits) {
    UVModule module;
    // Too large and too small values go to the nearest limit. The row limit depends on tilesY, so
    // 7 becomes 3 with four rows, and 2.7 cycles are cut to 2.
    module.mode = 7, module.animationType = -1, module.tilesX = 0, module.tilesY = 4, module.rowIndex = 7;
    module.cycles = 2.7f;
    module.frameOverTime.scalar = 3;
    module.CheckConsistency();
    EXPECT_EQ(std::tuple(module.mode, module.animationType, module.tilesX, module.rowIndex, module.cycles,
                         module.frameOverTime.scalar),
              std::tuple(1, 0, 1, 3, 2, 1));
}
