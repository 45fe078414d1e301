#pragma once

#include <algorithm>
#include <cstdint>

#include "kparticle/curves/PolynomialCurve.h"

namespace KQV {

enum MinMaxCurveState : int16_t { Scalar, Curve, TwoCurves, TwoScalars };

struct MinMaxAnimationCurves {
    AnimationCurve max, min;
};

// Both curves of a MinMaxCurve in a polynomial form. When there is only one curve, `max` and `min` are the
// same.
template <class Form>
struct MinMaxForms {
    Form max, min;

    void Integrate() { max.Integrate(), min.Integrate(); }
    void DoubleIntegrate() { max.DoubleIntegrate(), min.DoubleIntegrate(); }
    float EvaluateIntegrated(float t, float random) const {
        return random * max.EvaluateIntegrated(t) + (1 - random) * min.EvaluateIntegrated(t);
    }
    float EvaluateDoubleIntegrated(float t, float random) const {
        return random * max.EvaluateDoubleIntegrated(t) + (1 - random) * min.EvaluateDoubleIntegrated(t);
    }
    FloatRange FindMinMaxIntegrated() const {
        return Union(max.FindMinMaxIntegrated(), min.FindMinMaxIntegrated());
    }
    FloatRange FindMinMaxDoubleIntegrated() const {
        return Union(max.FindMinMaxDoubleIntegrated(), min.FindMinMaxDoubleIntegrated());
    }

private:
    static FloatRange Union(FloatRange a, FloatRange b) {
        return {std::min(a.first, b.first), std::max(a.second, b.second)};
    }
};
using MinMaxOptimizedPolyCurves = MinMaxForms<OptimizedPolynomialCurve>;
using MinMaxPolyCurves = MinMaxForms<PolynomialCurve>;

bool CurvesSupportProcedural(const MinMaxAnimationCurves& curves, int state);
bool BuildCurves(MinMaxOptimizedPolyCurves& polyCurves, const MinMaxAnimationCurves& curves, float scale,
                 int state);
void BuildCurves(MinMaxPolyCurves& polyCurves, const MinMaxAnimationCurves& curves, float scale, int state);

// A number that may vary: a constant, a curve, or a random value between two constants or two curves.
struct MinMaxCurve {
    MinMaxCurve();

    MinMaxOptimizedPolyCurves polyCurves;
    float scalar = 1;  // the constant itself, or a factor by which the curves are multiplied
    int16_t minMaxState = Scalar;
    bool isOptimized = false;  // whether `polyCurves` can be used in place of `curves`
    MinMaxAnimationCurves curves;

    MinMaxPolyCurves BuildPolyCurves() const;

    FloatRange FindMinMax() const;
    FloatRange FindMinMaxIntegrated() const;
    FloatRange FindMinMaxDoubleIntegrated() const;

    // Builds `polyCurves` anew. To be called after changes to `curves`, `scalar` or `minMaxState`.
    void Rebuild() { isOptimized = BuildCurves(polyCurves, curves, scalar, minMaxState); }

    // Limits `scalar` to a range and builds `polyCurves` anew. `isOptimized` stays as it is.
    void ClampScalar(float lowest, float highest = infinity) {
        scalar = std::clamp(scalar, lowest, highest);
        BuildCurves(polyCurves, curves, scalar, minMaxState);
    }

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        transfer.Transfer(scalar, "scalar");
        transfer.Transfer(curves.max, "maxCurve");
        transfer.Transfer(curves.min, "minCurve");
        transfer.Transfer(minMaxState, "minMaxState");
        if constexpr (TransferFunction::isReading) Rebuild();
    }
};

// Returns the value at `time`. Between two curves or constants, `random` 0 gives the value of `min`, and 1
// that of `max`.
float Evaluate(const MinMaxCurve& curve, float time, float random = 1);
float CurveGetMaxValue(const MinMaxCurve& curve);

// Ways to evaluate a curve. One of them is chosen for a whole loop over particles.
enum ParticleSystemCurveEvalMode { EvalScalar, EvalPolynomial, EvalPolynomialMinMax, EvalCurves };
ParticleSystemCurveEvalMode GetEvalMode(const MinMaxCurve& curve);
inline bool IsBetweenTwo(const MinMaxCurve& curve) {
    return curve.minMaxState == TwoCurves || curve.minMaxState == TwoScalars;
}

template <ParticleSystemCurveEvalMode mode>
inline float Evaluate(const MinMaxCurve& curve, float time, float random) {
    if constexpr (mode == EvalScalar) return curve.scalar;
    if constexpr (mode == EvalPolynomial) return curve.polyCurves.max.Evaluate(time);
    if constexpr (mode == EvalPolynomialMinMax) {
        return random * curve.polyCurves.max.Evaluate(time) +
               (1 - random) * curve.polyCurves.min.Evaluate(time);
    }
    if (curve.minMaxState == Scalar) return curve.scalar;
    const float value = curve.curves.max.Evaluate(time) * curve.scalar;
    if (curve.minMaxState != TwoCurves) return value;
    return random * value + (1 - random) * curve.curves.min.Evaluate(time) * curve.scalar;
}

// Calls `loop.operator()<mode>()`, so that the loop need not test the mode for each particle.
template <class Loop>
void WithEvalMode(ParticleSystemCurveEvalMode mode, Loop loop) {
    switch (mode) {
        case EvalScalar:
            return loop.template operator()<EvalScalar>();
        case EvalPolynomial:
            return loop.template operator()<EvalPolynomial>();
        case EvalPolynomialMinMax:
            return loop.template operator()<EvalPolynomialMinMax>();
        case EvalCurves:
            return loop.template operator()<EvalCurves>();
    }
}

}  // namespace KQV
