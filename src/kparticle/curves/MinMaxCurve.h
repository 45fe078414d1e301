#pragma once
// A number that may vary: constant, along a curve, or at random between two of either.

#include <cstdint>

#include "kparticle/curves/PolynomialCurve.h"

namespace KQV {

enum MinMaxCurveState : int16_t { Scalar, Curve, TwoCurves, TwoScalars };

struct MinMaxAnimationCurves {
    AnimationCurve max, min;
};

struct MinMaxOptimizedPolyCurves {
    OptimizedPolynomialCurve max, min;

    void Integrate();
    void DoubleIntegrate();
    FloatRange FindMinMaxIntegrated() const;
    FloatRange FindMinMaxDoubleIntegrated() const;
};

struct MinMaxPolyCurves {
    PolynomialCurve max, min;

    void Integrate();
    void DoubleIntegrate();
    FloatRange FindMinMaxIntegrated() const;
    FloatRange FindMinMaxDoubleIntegrated() const;
};

bool CurvesSupportProcedural(const MinMaxAnimationCurves& curves, int state);
bool BuildCurves(MinMaxOptimizedPolyCurves& polyCurves, const MinMaxAnimationCurves& curves, float scale,
                 int state);
void BuildCurves(MinMaxPolyCurves& polyCurves, const MinMaxAnimationCurves& curves, float scale, int state);

struct MinMaxCurve {
    MinMaxCurve();

    MinMaxOptimizedPolyCurves polyCurves;
    float scalar = 1;  // the constant, or a factor on the curves
    int16_t minMaxState = Scalar;
    bool isOptimized = false;  // polyCurves may stand for curves
    MinMaxAnimationCurves curves;

    FloatRange FindMinMax() const;
    FloatRange FindMinMaxIntegrated() const;
    FloatRange FindMinMaxDoubleIntegrated() const;

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer);
};

// `random` is the particle's own share of the larger value, from 0 to 1.
float Evaluate(const MinMaxCurve& curve, float time, float random = 1);
float CurveGetMaxValue(const MinMaxCurve& curve);

// The ways to evaluate, chosen once for a whole loop over particles.
enum ParticleSystemCurveEvalMode { EvalScalar, EvalPolynomial, EvalPolynomialMinMax, EvalCurves };
ParticleSystemCurveEvalMode GetEvalMode(const MinMaxCurve& curve);

template <ParticleSystemCurveEvalMode mode>
inline float Evaluate(const MinMaxCurve& curve, float time, float random) {
    if constexpr (mode == EvalScalar) return curve.scalar;
    if constexpr (mode == EvalPolynomial) return curve.polyCurves.max.Evaluate(time);
    if constexpr (mode == EvalPolynomialMinMax) {
        return random * curve.polyCurves.max.Evaluate(time) +
               (1 - random) * curve.polyCurves.min.Evaluate(time);
    }
    const float value = curve.curves.max.Evaluate(time) * curve.scalar;
    if (curve.minMaxState != TwoCurves) return value;
    return random * value + (1 - random) * curve.curves.min.Evaluate(time) * curve.scalar;
}

}  // namespace KQV
