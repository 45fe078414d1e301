/*
 * Evaluates numbers that may vary over time and finds the ranges of their values and integrals.
 * The keyed curves are the source, and BuildCurves turns them into polynomial pieces with the
 * scalar already multiplied in. Evaluation uses the pieces when isOptimized is set and otherwise
 * goes back to the keys, applying the scalar at each call. After a change to curves, scalar or
 * state, the pieces are stale until built again.
 */
#include "kparticle/curves/MinMaxCurve.h"

#include <cmath>

namespace KQV {

namespace {

float firstValue(const AnimationCurve& curve) {
    return curve.m_Curve.empty() ? 0 : curve.m_Curve[0].value;
}

// Returns the upper curve. For a constant from a scene file, which has no curve, returns a curve that is
// always 1.
const AnimationCurve& maxCurve(const MinMaxAnimationCurves& curves, int state) {
    static const AnimationCurve one = [] {
        AnimationCurve curve;
        curve.AddKey({0, 1});
        return curve;
    }();
    // BuildCurves multiplies this curve by the scalar, so a missing curve becomes the constant
    // itself: 1 times a scalar of 5 gives 5. In other states an empty curve is built as 0.
    return state == Scalar && curves.max.m_Curve.empty() ? one : curves.max;
}

// With a single curve or constant, the upper curve also serves as the lower one, so mixing the two
// gives the same value for any random factor.
const AnimationCurve& minCurve(const MinMaxAnimationCurves& curves, int state) {
    return state == TwoCurves || state == TwoScalars ? curves.min : maxCurve(curves, state);
}

// Widens the range to all values of the curve, also to those at turning points between two keys.
void foldCurve(const AnimationCurve& curve, FloatRange& range) {
    const auto& keys = curve.m_Curve;
    if (!keys.empty()) CalculateMinMax(range, keys[0].value);
    for (int i = 0; i + 1 < static_cast<int>(keys.size()); i++) {
        AnimationCurve::Cache segment;
        curve.CalculateCacheData(segment, i, i + 1, 0);
        const auto [a, b, c, d] = segment.coeff;
        const CubicPiece cubic{a, b, c, d};
        const float length = keys[i + 1].time - keys[i].time;
        const auto foldTurn = [&](float u) {
            if (u >= 0 && u < length) CalculateMinMax(range, cubic.At(u));
        };
        // Turning points are the zeros of the slope 3a·u² + 2b·u + c. For a = 0, b = -1, c = 1,
        // the linear branch gives u = -1 / -2 = 0.5.
        const float a3 = 3 * a, b2 = 2 * b, discriminant = b2 * b2 - 4 * a3 * c;
        if (std::abs(a3) < 0.00001f) {
            if (std::abs(b2) > 0.00001f) foldTurn(-c / b2);
        } else if (discriminant >= 0) {
            foldTurn((std::sqrt(discriminant) - b2) * (0.5f / a3));
            foldTurn((-std::sqrt(discriminant) - b2) * (0.5f / a3));
        }
        CalculateMinMax(range, cubic.At(length));
    }
}

}  // namespace

bool CurvesSupportProcedural(const MinMaxAnimationCurves& curves, int state) {
    return PolynomialCurve::IsValidCurve(curves.max) &&
           PolynomialCurve::IsValidCurve(minCurve(curves, state));
}

bool BuildCurves(MinMaxOptimizedPolyCurves& polyCurves, const MinMaxAnimationCurves& curves, float scale,
                 int state) {
    // If the upper curve does not fit, the lower one is not built at all. The pieces may be used
    // only when the result is true.
    return polyCurves.max.BuildOptimizedCurve(maxCurve(curves, state), scale) &&
           polyCurves.min.BuildOptimizedCurve(minCurve(curves, state), scale);
}

void BuildCurves(MinMaxPolyCurves& polyCurves, const MinMaxAnimationCurves& curves, float scale, int state) {
    polyCurves.max.BuildCurve(maxCurve(curves, state), scale);
    polyCurves.min.BuildCurve(minCurve(curves, state), scale);
}

MinMaxCurve::MinMaxCurve() {
    SetPolynomialCurveToValue(curves.max, polyCurves.max, 1);
    SetPolynomialCurveToValue(curves.min, polyCurves.min, 0);
}

FloatRange MinMaxCurve::FindMinMax() const {
    // The inverted range lets the first value set both ends. If it is still inverted after
    // folding, there were no keys.
    FloatRange range = {infinity, -infinity};
    foldCurve(curves.max, range);
    if (IsBetweenTwo(*this)) foldCurve(curves.min, range);
    if (range.first > range.second) return {Evaluate(*this, 0), Evaluate(*this, 0)};
    return {range.first * scalar, range.second * scalar};
}

MinMaxPolyCurves MinMaxCurve::BuildPolyCurves() const {
    MinMaxPolyCurves forms;
    BuildCurves(forms, curves, scalar, minMaxState);
    return forms;
}

FloatRange MinMaxCurve::FindMinMaxIntegrated() const {
    // Takes the forms by value, because Integrate overwrites the pieces and polyCurves must keep
    // its own for evaluation.
    const auto find = [](auto forms) {
        forms.Integrate();
        return forms.FindMinMaxIntegrated();
    };
    return isOptimized ? find(polyCurves) : find(BuildPolyCurves());
}

FloatRange MinMaxCurve::FindMinMaxDoubleIntegrated() const {
    const auto find = [](auto forms) {
        forms.DoubleIntegrate();
        return forms.FindMinMaxDoubleIntegrated();
    };
    return isOptimized ? find(polyCurves) : find(BuildPolyCurves());
}

float Evaluate(const MinMaxCurve& curve, float time, float random) {
    // With scalar 2, constants 1 and 0.5 and random 0.25, the result is 2 * (0.25 + 0.375) = 1.25.
    if (curve.minMaxState == TwoScalars)
        return curve.scalar *
               (random * firstValue(curve.curves.max) + (1 - random) * firstValue(curve.curves.min));
    if (curve.minMaxState == Scalar) return curve.scalar;
    // The polynomials hold only up to the time 1. Sub-emitters may ask for later times.
    return curve.isOptimized && time <= 1 ? Evaluate<EvalPolynomialMinMax>(curve, time, random)
                                          : Evaluate<EvalCurves>(curve, time, random);
}

float CurveGetMaxValue(const MinMaxCurve& curve) {
    if (curve.minMaxState != TwoScalars) return curve.scalar;
    // Scales before comparing, since a negative scalar swaps the order: 1 and 0.5 times -2 give a
    // maximum of -1.
    return std::max(curve.scalar * firstValue(curve.curves.min), curve.scalar * firstValue(curve.curves.max));
}

ParticleSystemCurveEvalMode GetEvalMode(const MinMaxCurve& curve) {
    // Tested first because a constant needs no pieces, whatever isOptimized says.
    if (curve.minMaxState == Scalar) return EvalScalar;
    if (!curve.isOptimized) return EvalCurves;
    return IsBetweenTwo(curve) ? EvalPolynomialMinMax : EvalPolynomial;
}

}  // namespace KQV
