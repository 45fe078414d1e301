/*
 * Checks the animation curves and what is built on them: cached lookup of cubic segments,
 * behaviour outside the keys, polynomial forms that can be integrated, and min-max curves that
 * combine two curves with a scalar and a random share. Expected values come from closed formulas
 * or from a second way of evaluating the same curve. Evaluation fills a cache inside the curve, so
 * tests that edit keys directly afterwards must invalidate it. The polynomial forms accept few
 * segments, which is why several tests repeat a straight line with additional keys to reach the
 * general path.
 */
#include <gtest/gtest.h>

#include "kparticle/curves/MinMaxCurve.h"

using namespace KQV;
using engine::Quaternion;
using engine::Vec3;

namespace {

// Slopes stay at their default of 0, so a float segment eases in and out instead of running
// straight.
template <class T = float>
AnimationCurveTpl<T> makeCurve(std::vector<KeyframeTpl<T>> keys) {
    AnimationCurveTpl<T> curve;
    for (const auto& key : keys) curve.AddKey(key);
    return curve;
}

// Straight from key to key.
AnimationCurve makeLinear(std::vector<std::pair<float, float>> points) {
    AnimationCurve curve;
    for (const auto& [time, value] : points) curve.AddKey({time, value});
    // Points must be given in ascending order with distinct times: slopes are written by index
    // after AddKey has sorted the keys, and equal times would divide by zero.
    for (size_t i = 0; i + 1 < points.size(); i++) {
        auto &left = curve.m_Curve[i], &right = curve.m_Curve[i + 1];
        left.outSlope = right.inSlope = (right.value - left.value) / (right.time - left.time);
    }
    return curve;
}

// The maximum comes before the minimum, in the arguments as in the curves array.
MinMaxCurve makeMinMax(int state, const AnimationCurve& max, const AnimationCurve& min = {},
                       float scalar = 1) {
    MinMaxCurve curve;
    curve.curves = {max, min};
    curve.scalar = scalar;
    curve.minMaxState = static_cast<int16_t>(state);
    // The fields are assigned directly, so Rebuild has to come after the last of them.
    curve.Rebuild();
    return curve;
}

}  // namespace

TEST(AnimationCurve, IsCubicBetweenItsKeysAndServesTheSegmentFromItsCache) {
    AnimationCurve curve = makeCurve<float>({{0, 0}, {1, 1}});
    EXPECT_FLOAT_EQ(curve.Evaluate(0.5f), 0.5f);
    // With flat slopes the segment is 3t² - 2t³, here with t² = 0.0625 and t³ = 0.015625.
    EXPECT_FLOAT_EQ(curve.Evaluate(0.25f), 3 * 0.0625f - 2 * 0.015625f);
    curve.m_Curve[1].value = 5;  // unnoticed: the segment is not looked up again
    EXPECT_FLOAT_EQ(curve.Evaluate(0.75f), 0.84375f);
    curve.InvalidateCache();
    EXPECT_FLOAT_EQ(curve.Evaluate(0.75f), 5 * 0.84375f);
}

TEST(AnimationCurve, FindsEverySegmentWhateverCameBefore) {
    const AnimationCurve curve = makeLinear({{0, 0}, {1, 10}, {2, 0}, {3, 30}, {5, 40}, {6, 0}, {8, 80}});
    const auto expected = [&curve](float x) {
        float value;
        // Works on a copy, so that finding the expected value cannot disturb the cache under test.
        AnimationCurve(curve).EvaluateWithoutCache(x, value);
        return value;
    };
    EXPECT_FLOAT_EQ(expected(4), 35);
    // Goes through all pairs of quarter steps from 0 to 7.75, so the lookup starts from each
    // segment and moves to each other one, forwards and backwards.
    for (int from = 0; from < 32; from++) {
        for (int to = 0; to < 32; to++) {
            curve.Evaluate(from / 4.f);
            curve.EvaluateClamp(from / 4.f);
            EXPECT_NEAR(curve.Evaluate(to / 4.f), expected(to / 4.f), 1e-4f) << from << " " << to;
            EXPECT_NEAR(curve.EvaluateClamp(to / 4.f), expected(to / 4.f), 1e-4f) << from << " " << to;
            // The evaluation at the target has moved the cache, so it is put back to the starting
            // segment before FindIndex is tried.
            curve.Evaluate(from / 4.f);
            // The additional 0.1 keeps the time off the keys, where either neighbouring segment
            // would be a fair answer.
            const float betweenKeys = to / 4.f + 0.1f;
            EXPECT_EQ(curve.FindIndex(curve.cache, betweenKeys), curve.FindIndex(betweenKeys));
        }
    }
}

// Public codes: 2 repeats, 4 goes back and forth, 8 holds.
TEST(AnimationCurve, FollowsItsRulesOutsideTheKeys) {
    struct Case {
        int code;
        float time, value;
    };
    // The curve climbs from 10 to 20 over 2 units. Repeating, time 5 falls on 1 and gives 15;
    // going back and forth, 2.5 is reflected to 1.5 and gives 17.5, while 4.5 is 0.5 into a new
    // round and gives 12.5.
    for (const Case& c : std::vector<Case>{{8, -3, 10},
                                           {8, 7, 20},
                                           {2, 5, 15},
                                           {2, 2, 10},
                                           {2, -0.5f, 17.5f},
                                           {4, 2.5f, 17.5f},
                                           {4, 4.5f, 12.5f},
                                           {4, -0.5f, 12.5f}}) {
        AnimationCurve curve = makeLinear({{0, 10}, {2, 20}});
        curve.SetPreInfinity(c.code);
        curve.SetPostInfinity(c.code);
        EXPECT_FLOAT_EQ(curve.Evaluate(c.time), c.value) << c.code << " " << c.time;
        if (c.time == 2) continue;  // the last key belongs to the repetition only for `Evaluate`
        float value;
        curve.EvaluateWithoutCache(c.time, value);
        EXPECT_FLOAT_EQ(value, c.value) << c.code << " " << c.time;
    }
    AnimationCurve curve;
    curve.SetPreInfinity(2);
    curve.SetPostInfinity(1);
    // Stored numbers differ from the public ones: 2 is stored as 1, while 1 is stored as 2 and
    // reads back as 8, so not each code survives the round trip.
    EXPECT_EQ(std::pair(curve.m_PreInfinity, curve.m_PostInfinity), std::pair(1, 2));
    EXPECT_EQ(std::pair(curve.GetPreInfinity(), curve.GetPostInfinity()), std::pair(2, 8));
}

TEST(AnimationCurve, StepsWhereASlopeIsInfinite) {
    AnimationCurve curve = makeCurve<float>({{0, 3}, {1, 7}});
    // Nothing has been evaluated yet, so this edit needs no InvalidateCache. The left value then
    // holds until the next key is reached.
    curve.m_Curve[0].outSlope = infinity;
    float value;
    curve.EvaluateWithoutCache(0.9f, value);
    EXPECT_EQ(value, 3);
    EXPECT_EQ(curve.Evaluate(0.9f), 3);
    EXPECT_EQ(curve.EvaluateClamp(0.9f), 3);
    EXPECT_EQ(curve.Evaluate(1), 7);

    // Vectors step axis by axis, rotations as a whole.
    auto vectors = makeCurve<Vec3>({{0, {0, 0, 0}}, {1, {2, 2, 2}}});
    vectors.m_Curve[0].outSlope.y = infinity;
    EXPECT_EQ(vectors.Evaluate(0.5f), Vec3(1, 0, 1));
    auto turns = makeCurve<Quaternion>({{0, {0, 0, 0, 0}}, {1, {2, 2, 2, 2}}});
    // Components are blended one by one and the result is not normalised: halfway from 0 to 2 is 1
    // in each.
    EXPECT_EQ(turns.Evaluate(0.5f), (Quaternion{1, 1, 1, 1}));
    turns.m_Curve[1].inSlope.w = infinity;
    // The evaluation above has cached the segment with its finite slope, so the edit would
    // otherwise go unnoticed.
    turns.InvalidateCache();
    EXPECT_EQ(turns.Evaluate(0.5f), (Quaternion{0, 0, 0, 0}));
    // An empty rotation curve gives all zeros, not the identity rotation.
    EXPECT_EQ(AnimationCurveQuaternion().Evaluate(1), (Quaternion{0, 0, 0, 0}));
}

TEST(AnimationCurve, KeepsItsKeysInOrder) {
    AnimationCurve curve = makeCurve<float>({{2, 20}, {0, 0}});
    EXPECT_EQ(curve.AddKey({1, 10}), 1);
    // A second key at a taken time is refused with -1 and the first one keeps its value, as the 10
    // below shows.
    EXPECT_EQ(curve.AddKey({1, 99}), -1);
    EXPECT_EQ(curve.GetRange(), std::pair(0.f, 2.f));
    EXPECT_EQ(curve.Evaluate(1), 10);
    // The end index is exclusive: keys 1 and 2 go, and the remaining key at time 0 holds its value
    // everywhere.
    curve.RemoveKeys(1, 3);
    EXPECT_EQ(curve.Evaluate(1), 0);
    // The range of no keys is inverted, which makes it neutral when ranges are merged by minimum
    // and maximum.
    EXPECT_EQ(AnimationCurve().GetRange(), std::pair(infinity, -infinity));
    EXPECT_EQ(AnimationCurve().EvaluateClamp(1), 0);
}

TEST(AnimationCurve, CanBeScaledAndMoved) {
    AnimationCurve curve = makeLinear({{0, 0}, {1, 10}});
    ScaleCurveValue(curve, 2);
    OffsetCurveValue(curve, 1);
    // Stretching time must also flatten the slopes: 20 per unit becomes 5, so one unit after the
    // start at 3 the value is 1 + 5 = 6.
    ScaleCurveTime(curve, 4);
    OffsetCurveTime(curve, 3);
    EXPECT_FLOAT_EQ(curve.Evaluate(4), 6);  // a quarter of the way from 1 to 21
}

TEST(PolynomialCurve, AgreesWithItsCurveAndIntegratesIt) {
    struct Case {
        AnimationCurve curve;
        float at, integral, doubleIntegral;
    };
    const std::vector<Case> cases = {
        {makeLinear({{0, 3}, {1, 3}}), 1, 3, 1.5f},
        {makeLinear({{0, 0}, {1, 6}}), 0.5f, 0.75f, 0.125f},
        {makeLinear({{0, 0}, {0.5f, 2}, {1, 0}}), 1, 1, 0.5f},
        {makeCurve<float>({{0.3f, 2}}), 1, 2, 1},
        {{}, 1, 0, 0},
    };
    for (const Case& c : cases) {
        PolynomialCurve pieces;
        OptimizedPolynomialCurve optimized;
        ASSERT_TRUE(PolynomialCurve::IsValidCurve(c.curve) && pieces.BuildCurve(c.curve, 2));
        ASSERT_TRUE(optimized.BuildOptimizedCurve(c.curve, 2));
        for (const float t : {0.f, 0.3f, 0.5f, 0.8f}) {
            EXPECT_NEAR(pieces.Evaluate(t), 2 * c.curve.Evaluate(t), 1e-5f);
            EXPECT_NEAR(optimized.Evaluate(t), 2 * c.curve.Evaluate(t), 1e-5f);
        }
        // Integration rewrites the coefficients in place, so plain values are checked first and
        // each kind of integral gets its own copy.
        auto twice = pieces;
        auto optimizedTwice = optimized;
        pieces.Integrate(), twice.DoubleIntegrate(), optimized.Integrate(), optimizedTwice.DoubleIntegrate();
        EXPECT_NEAR(pieces.EvaluateIntegrated(c.at), 2 * c.integral, 1e-5f);
        EXPECT_NEAR(optimized.EvaluateIntegrated(c.at), 2 * c.integral, 1e-5f);
        EXPECT_NEAR(twice.EvaluateDoubleIntegrated(c.at), 2 * c.doubleIntegral, 1e-5f);
        EXPECT_NEAR(optimizedTwice.EvaluateDoubleIntegrated(c.at), 2 * c.doubleIntegral, 1e-5f);
    }
}

TEST(PolynomialCurve, FitsCurvesOfFewKeys) {
    // Needs at least two keys, since the spacing divides by count - 1.
    const auto evenly = [](int count, float from, float to) {
        AnimationCurve curve;
        for (int i = 0; i < count; i++) curve.AddKey({from + (to - from) * i / (count - 1), 1});
        return curve;
    };
    // Eight segments are the limit. Nine keys fill it if they span 0 to 1; a gap before the first
    // or after the last key costs one more segment each, so eight keys from 0.1 to 0.9 need nine.
    EXPECT_TRUE(PolynomialCurve::IsValidCurve(evenly(9, 0, 1)));
    EXPECT_FALSE(PolynomialCurve::IsValidCurve(evenly(9, 0.1f, 1)));
    EXPECT_FALSE(PolynomialCurve::IsValidCurve(evenly(8, 0.1f, 0.9f)));

    OptimizedPolynomialCurve optimized;
    // The optimized form has room for two segments, so three keys must reach the end at 1, give or
    // take a small tolerance.
    EXPECT_FALSE(optimized.BuildOptimizedCurve(evenly(3, 0, 0.999f), 1));
    EXPECT_TRUE(optimized.BuildOptimizedCurve(evenly(3, 0, 0.99995f), 1));
    EXPECT_FALSE(optimized.BuildOptimizedCurve(evenly(4, 0, 1), 1));

    // A curve of many keys is simplified towards its end.
    PolynomialCurve pieces;
    pieces.BuildCurve(evenly(30, 0.1f, 0.9f), 5);
    EXPECT_EQ(pieces.segmentCount, 8);
    for (const float t : {0.f, 0.2f, 0.7f, 1.01f}) EXPECT_FLOAT_EQ(pieces.Evaluate(t), 5);

    AnimationCurve many = evenly(6, 0.2f, 0.7f);
    EXPECT_FALSE(IsValidPolynomialCurve(many));
    ConstrainToPolynomialCurve(many);
    EXPECT_TRUE(IsValidPolynomialCurve(many));
    EXPECT_EQ(many.m_Curve.size(), 3u);
}

TEST(PolynomialCurve, FindsRealRoots) {
    struct Case {
        // Ordered from the cubic factor down to the constant; leading zeros turn the equation into
        // a quadratic, a linear or a constant one.
        std::array<double, 4> factors;
        std::vector<float> roots;
    };
    for (const Case& c : std::vector<Case>{{{1, -6, 11, -6}, {1, 2, 3}},
                                           {{1, 0, 0, 0}, {0, 0, 0}},
                                           {{1, 0, 0, 8}, {-2}},
                                           {{2, 0, 0, -16}, {2}},
                                           {{0, 1, -3, 2}, {1, 2}},
                                           {{0, 1, 0, 1}, {}},
                                           {{0, 0, 2, -1}, {0.5f}},
                                           {{0, 0, 0, 1}, {}}}) {
        float roots[3];
        const int count =
            CubicPolynomialRootsGeneric(roots, c.factors[0], c.factors[1], c.factors[2], c.factors[3]);
        std::vector<float> found(roots, roots + count);
        // The order in which roots are found does not matter here.
        std::sort(found.begin(), found.end());
        ASSERT_EQ(found.size(), c.roots.size()) << ::testing::PrintToString(c.factors);
        for (int i = 0; i < count; i++) EXPECT_NEAR(found[i], c.roots[i], 1e-4f);
    }
}

TEST(MinMaxCurve, ValueDependsOnStateTimeAndParticle) {
    const AnimationCurve rising = makeLinear({{0, 0}, {1, 10}}), four = makeCurve<float>({{0, 4}}),
                         two = makeCurve<float>({{0, 2}});
    // The same line as `rising`, but its three segments are too many for the optimized form, so
    // the general evaluation must give equal results.
    const AnimationCurve longer = makeLinear({{0, 0}, {0.25f, 2.5f}, {0.5f, 5}, {1, 10}});
    struct Case {
        int state;
        AnimationCurve max, min;
        float scalar, t, r, value;
    };
    for (const Case& c : std::vector<Case>{{Scalar, {}, {}, 3, 0.5f, 0, 3},
                                           {Curve, rising, {}, 2, 0.5f, 0, 10},
                                           {Curve, longer, {}, 2, 0.5f, 0, 10},
                                           {TwoCurves, rising, four, 1, 0.5f, 0.25f, 4.25f},
                                           {TwoCurves, longer, four, 1, 0.5f, 0.25f, 4.25f},
                                           {TwoScalars, two, four, 1, 0.9f, 0.5f, 3},
                                           {TwoScalars, two, four, 1, 0.9f, 0, 4}}) {
        const MinMaxCurve curve = makeMinMax(c.state, c.max, c.min, c.scalar);
        EXPECT_NEAR(Evaluate(curve, c.t, c.r), c.value, 1e-4f) << c.state;
        // Picks the mode at run time and passes it on as a template argument; the specialised
        // evaluation must agree with the general one.
        WithEvalMode(GetEvalMode(curve), [&]<ParticleSystemCurveEvalMode mode> {
            EXPECT_NEAR(Evaluate<mode>(curve, c.t, c.r), c.value, 1e-4f) << c.state;
        });
    }
    for (const AnimationCurve& curve : {rising, longer})
        EXPECT_EQ(Evaluate(makeMinMax(Curve, curve), 1.5f), 10) << "the last value holds";
    EXPECT_EQ(CurveGetMaxValue(makeMinMax(TwoScalars, two, four)), 4);
    // For a single curve the answer is the scalar alone, 7, although this curve itself rises to
    // 10.
    EXPECT_EQ(CurveGetMaxValue(makeMinMax(Curve, rising, {}, 7)), 7);

    MinMaxCurve fresh;
    EXPECT_EQ(Evaluate(fresh, 0.5f, 0), 1);
    fresh.minMaxState = TwoScalars;
    EXPECT_FLOAT_EQ(Evaluate(fresh, 0.5f, 0.3f), 0.3f);
}

TEST(MinMaxCurve, KnowsItsRanges) {
    const AnimationCurve hill = makeCurve<float>({{0, 0}, {1, 0}});
    AnimationCurve bump = hill;
    bump.m_Curve[0].outSlope = 4, bump.m_Curve[1].inSlope = -4;  // 4t(1 - t)
    const AnimationCurve swing = makeLinear({{0, -1}, {1, 1}});

    const auto near = [](FloatRange actual, float least, float most) {
        EXPECT_NEAR(actual.first, least, 1e-5f);
        EXPECT_NEAR(actual.second, most, 1e-5f);
    };
    // Both ends are 0 and the peak of 1 lies at 0.5, so looking at the keys alone would miss it.
    near(makeMinMax(Curve, bump).FindMinMax(), 0, 1);
    near(makeMinMax(TwoCurves, bump, swing, 2).FindMinMax(), -2, 2);
    near(makeMinMax(Scalar, {}, {}, 6).FindMinMax(), 6, 6);

    near(MinMaxCurve().FindMinMaxIntegrated(), 0, 1);
    near(MinMaxCurve().FindMinMaxDoubleIntegrated(), 0, 0.5f);
    near(makeMinMax(Scalar, {}, {}, 6).FindMinMaxIntegrated(), 0, 6);
    // The integral of 2t - 1 is t² - t, which falls to -0.25 at 0.5 and is back at 0 by the end.
    near(makeMinMax(Curve, swing).FindMinMaxIntegrated(), -0.25f, 0);  // lowest where the curve is 0
    near(makeMinMax(TwoCurves, swing, makeLinear({{0, 2}, {1, 2}})).FindMinMaxIntegrated(), -0.25f, 2);
    // The same through the general form.
    near(
        makeMinMax(Curve, makeLinear({{0, -1}, {0.25f, -0.5f}, {0.6f, 0.2f}, {1, 1}})).FindMinMaxIntegrated(),
        -0.25f, 0);
}
