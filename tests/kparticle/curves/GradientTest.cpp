/*
 * Checks gradients from their keys to the blended result: keys are sorted, limited and stored with
 * 16-bit times and 8-bit channels, then evaluated directly or through an optimized form. The
 * optimized form merges colour and alpha keys into one list of times, so it is compared with
 * direct evaluation over the whole range. Min-max gradients add a random byte per particle that
 * blends between two such results.
 */
#include "kparticle/curves/Gradient.h"

#include <gtest/gtest.h>

#include "kparticle/RecordConversion.h"

using namespace KQV;
using engine::Color4;

namespace {

// Either list may be empty; the default then stands in for it. In an alpha key the alpha comes
// before the time.
GradientNEW makeGradient(std::vector<GradientNEW::ColorKey> colors,
                         std::vector<GradientNEW::AlphaKey> alphas) {
    GradientNEW gradient;
    gradient.SetKeys(colors.data(), colors.size(), alphas.data(), alphas.size());
    return gradient;
}

const GradientNEW redToBlue = makeGradient({{{1, 0, 0, 1}, 0}, {{0, 0, 1, 1}, 1}}, {{1, 0}, {0, 1}});

}  // namespace

TEST(Gradient, ChangesColourAndAlphaEvenly) {
    EXPECT_EQ(GradientNEW().Evaluate(0.3f), Color4::white);
    EXPECT_EQ(redToBlue.Evaluate(0), Color4(255, 0, 0, 255));
    // Half of 255 is cut to 127, not rounded up.
    EXPECT_EQ(redToBlue.Evaluate(0.5f), Color4(127, 0, 127, 127));
    EXPECT_EQ(redToBlue.Evaluate(2), Color4(0, 0, 255, 0));
}

TEST(Gradient, OrdersAndLimitsItsKeys) {
    const GradientNEW reversed =
        makeGradient({{{0, 0, 1, 1}, 1.5f}, {{0, 1, 0, 1}, 0.5f}, {{1, 0, 0, 1}, 0}}, {{0.25f, 0.7f}});
    // Times are scaled to 65535 and rounded, so 0.5 becomes 32768, and 1.5 is first limited to 1.
    EXPECT_EQ(reversed.colorTimes[1], 32768);
    EXPECT_EQ(reversed.colorTimes[2], 65535);
    EXPECT_EQ(reversed.Evaluate(0), Color4(255, 0, 0, 64));  // one alpha key holds everywhere
    EXPECT_EQ(reversed.Evaluate(1), Color4(0, 0, 255, 64));

    // Equal times stay in the order given.
    const GradientNEW steps =
        makeGradient({{{1, 0, 0, 1}, 0.5f}, {{0, 1, 0, 1}, 0.5f}, {{0, 0, 1, 1}, 0.5f}}, {});
    EXPECT_EQ(steps.keys[0].r, 255);
    EXPECT_EQ(steps.keys[1].g, 255);
    EXPECT_EQ(steps.keys[2].b, 255);

    // More than eight keys are cut to eight, and the negative alpha is raised to 0.
    std::vector<GradientNEW::AlphaKey> ten(10, {-0.2f, 0.5f});
    const GradientNEW full = makeGradient({{{1, 0, 0, 1}, 0.3f}}, ten);
    EXPECT_EQ(full.m_NumAlphaKeys, 8);
    EXPECT_EQ(full.Evaluate(0.9f), Color4(255, 0, 0, 0));

    GradientNEW constant;
    constant.SetConstantColor({1, 2, 3, 4});
    EXPECT_EQ(constant.Evaluate(0.5f), Color4(1, 2, 3, 4));
}

TEST(Gradient, OneKeyOfASceneFileHoldsAllTheTime) {
    GradientNEW gradient;
    TransferGradientNEWFromData(gradient, {{{30000, {10, 20, 30}}}, {{30000, 40}}});
    for (const float t : {0.0f, 0.5f, 1.0f}) EXPECT_EQ(gradient.Evaluate(t), engine::Color4(10, 20, 30, 40));
}

TEST(Gradient, OptimizedFormGivesTheSameColours) {
    const GradientNEW gradient =
        makeGradient({{{1, 0, 0, 1}, 0}, {{0, 1, 0, 1}, 1}}, {{0, 0}, {1, 0.5f}, {0.2f, 1}});
    OptimizedGradient optimized;
    gradient.InitializeOptimized(optimized);
    // Colour keys at 0 and 1 and alpha keys at 0, 0.5 and 1 share their ends, leaving three times.
    ASSERT_EQ(optimized.count, 3u);
    EXPECT_EQ(optimized.times[1], 32768u);
    for (int i = 0; i <= 100; i++) {
        const Color4 a = gradient.Evaluate(i / 100.f), b = optimized.Evaluate(i / 100.f);
        // The colour at the added middle key is itself rounded, so small differences are allowed.
        EXPECT_NEAR(a.r, b.r, 2) << i;
        EXPECT_NEAR(a.g, b.g, 2) << i;
        EXPECT_NEAR(a.a, b.a, 2) << i;
    }
}

TEST(Gradient, BlendsBetweenTwoByTheParticle) {
    MinMaxGradient colors;
    colors.minMaxState = TwoColors;
    colors.minColor = {0, 0, 0, 0};
    EXPECT_EQ(Evaluate(colors, 0, 0), Color4(0, 0, 0, 0));
    EXPECT_EQ(Evaluate(colors, 0, 128), Color4(127, 127, 127, 127));
    // Even the largest byte falls just short of the full maximum, hence 254 instead of 255.
    EXPECT_EQ(Evaluate(colors, 0, 255), Color4(254, 254, 254, 254));

    MinMaxGradient gradients;
    gradients.minMaxState = TwoGradients;
    gradients.minGradient = redToBlue;
    OptimizedMinMaxGradient optimized;
    gradients.InitializeOptimized(optimized);
    EXPECT_EQ(EvaluateRandomGradient(optimized, 0.5f, 0), redToBlue.Evaluate(0.5f));
    EXPECT_EQ(EvaluateRandomGradient(optimized, 0, 255), Color4(255, 254, 254, 255));
    EXPECT_EQ(Evaluate(gradients, 0, 255), Color4(255, 254, 254, 255));
}
